/** A record of the back end: its members are known only where a screen reads them. */
export type OpenRecord = { [member: string]: unknown };

/** An amount, rate or quantity: a number, or the text that a field or the scanner holds for one. */
export type Amount = number | string | null | undefined;

export type Identifier = number | string;
