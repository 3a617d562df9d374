/** A record that is passed on unread. Where a member is read, its record declares it: a misspelled one is an error then. */
export type OpenRecord = { [member: string]: unknown };

/** An amount, rate or quantity: a number, or the text that a field or the scanner holds for one. */
export type Amount = number | string | null | undefined;

export type Identifier = number | string;
