/** A record of the back end: its members are known only where a screen reads them. */
export type OpenRecord = { [member: string]: unknown };

/** Amounts, rates and quantities are numbers, but a text while they come from a field or the scanner. */
export type Amount = number | string;

export type Identifier = number | string;
