import { readDecimal, roundOffDecimals, type Amount } from '@/core/values';

/** The field typed last, with its text: the other figures of a calculator follow from it alone. */
export type Typed<Field extends string> = { field: Field; text: string } | undefined;

/** An empty field counts as 0. */
export const read = (value: Amount) => readDecimal(value) || 0;

/** What was divided by nothing is no figure: its field stays empty. */
export const figure = (value: number) => (Number.isFinite(value) ? roundOffDecimals(value) : undefined);
