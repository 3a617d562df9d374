import type { NumberSeries } from '@/api/settings';

/** "007" is 7, "12a" is 12, and a text that begins with no number is none. */
export function readSequence(text: string): number | null {
  const number = parseInt(text, 10);
  return Number.isNaN(number) ? null : number;
}

const changeRow = (rows: NumberSeries[], index: number, changes: Partial<NumberSeries>) =>
  rows.map((row, at) => (at === index ? { ...row, ...changes } : row));

export const tickRow = (rows: NumberSeries[], index: number) => changeRow(rows, index, { is_selected: !rows[index].is_selected });

/** Only ticked rows are saved, and what somebody has typed is meant to be. */
export const typeInRow = (rows: NumberSeries[], index: number, changes: Partial<NumberSeries>) =>
  changeRow(rows, index, { ...changes, is_selected: true });
