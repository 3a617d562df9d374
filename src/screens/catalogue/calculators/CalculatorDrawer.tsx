import type { ReactNode } from 'react';

import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';

export type CalculatorProps<Product> = Omit<DrawerProps, 'children'> & {
  product: Product;
  /** Gets the whole record with its new price. */
  onUpdate: (record: Product) => void;
};

type Props<Product> = Omit<CalculatorProps<Product>, 'product'> & {
  children: (add: (record: Product) => void) => ReactNode;
};

/** The drawer around a calculator, which hands its record back and closes. */
export function CalculatorDrawer<Product>({ onUpdate, children, ...drawer }: Props<Product>) {
  const add = (record: Product) => {
    onUpdate(record);
    drawer.onCloseModal?.();
  };
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll closeButtonText={ovStrings.dismiss}>
      {children(add)}
    </MoleculeBottomDrawer>
  );
}
