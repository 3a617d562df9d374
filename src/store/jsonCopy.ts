/** The value as it would come back from a JSON text. */
export const jsonCopy = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value));
