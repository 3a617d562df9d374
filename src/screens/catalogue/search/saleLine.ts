import type { ComponentType } from 'react';

import type { Product } from '../types';

type SaleLineDrawer = ComponentType<{
  visible: boolean;
  product: Product;
  fromScreen: string;
  onClose: () => void;
}>;

/**
 * The editor in which a product found for a sale becomes a line of its bill. Billing hands it in, since that editor
 * itself opens the batch form of this folder.
 */
export const saleLine: { Drawer?: SaleLineDrawer } = {};
