export type { Batch, Product } from '@/api/stock';
