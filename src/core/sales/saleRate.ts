import { readAmount, type Amount } from '@/core/values/money';

/** For what a pharmacy sells a pack of a batch: never above its MRP, which can be lower than the one it was priced for. */
export const saleRateOf = ({ batch_sale_rate, batch_mrp }: { batch_sale_rate?: Amount; batch_mrp?: Amount }) =>
  Math.min(readAmount(batch_sale_rate) || Infinity, readAmount(batch_mrp));
