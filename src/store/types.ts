/** A record that is passed on unread. Where a member is read, its record declares it: a misspelled one is an error then. */
export type OpenRecord = { [member: string]: unknown };

/** An amount, rate or quantity: a number, or the text that a field or the scanner holds for one. */
export type Amount = number | string | null | undefined;

export type Identifier = number | string;

/** Members of a record for a request: each has to be named there, even if it has no value and so is not sent. */
export type Named<From, Names extends keyof From> = { [Name in keyof Required<Pick<From, Names>>]: From[Name] };
