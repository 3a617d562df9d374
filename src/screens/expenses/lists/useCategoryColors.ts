import { useRef } from 'react';

import { getRandomColor } from '@/core/values';
import type { Identifier } from '@/store/types';

/** Gives each category a colour of its own, which it keeps as long as the screen is there. */
export function useCategoryColors() {
  const colors = useRef(new Map<Identifier | undefined, string>());
  return <Row extends { expense_category_id?: Identifier }>(rows: Row[] = []) =>
    rows.map((row) => {
      const { expense_category_id: id } = row;
      const backgroundColor = colors.current.get(id) ?? getRandomColor({ saturation: 90, lightness: 50 });
      colors.current.set(id, backgroundColor);
      return { ...row, backgroundColor };
    });
}
