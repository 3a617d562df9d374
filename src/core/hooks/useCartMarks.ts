import { useState } from 'react';

import type { Product } from '@/api/stock';

/**
 * Marks the products of a list that were put into the order cart since it came. Kept apart from the rows: a list that was
 * asked for before would offer the product again. A later one knows better, since the order may have been sent.
 */
export function useCartMarks() {
  const [added, setAdded] = useState<{ medicine_id: Product['medicine_id']; at: number }[]>([]);
  const isAdded = ({ medicine_id }: Product) => added.some((mark) => mark.medicine_id === medicine_id);
  return {
    withMarks: <Row extends Product>(rows: Row[]) => rows.map((row) => (isAdded(row) ? { ...row, is_in_cart: true } : row)),
    markInCart: ({ medicine_id }: Product) => setAdded((marks) => [...marks, { medicine_id, at: Date.now() }]),
    /** Loads rows of the list. */
    load: async <Reply>(ask: () => Promise<Reply>, rowsOf: (reply: Reply) => Product[] | undefined) => {
      const askedAt = Date.now();
      const reply = await ask();
      const free = new Set(rowsOf(reply)?.flatMap((row) => (row.is_in_cart ? [] : row.medicine_id)));
      setAdded((marks) => {
        const left = marks.filter(({ medicine_id, at }) => at >= askedAt || !free.has(medicine_id));
        return left.length < marks.length ? left : marks;
      });
      return reply;
    },
  };
}
