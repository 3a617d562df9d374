/**
 * Takes any text over unchanged as the body of a request.
 */
export const toRequestBody = (text: string): BodyInit => text;
