import { roundOffDecimals } from '@/core/values';

/** The field typed last, with its text: the other figures of a calculator follow from it alone. */
export type Typed<Field extends string> = { field: Field; text: string } | undefined;

/** What was divided by nothing is no figure: its field stays empty. */
export const figure = (value: number) => (Number.isFinite(value) ? roundOffDecimals(value) : undefined);
