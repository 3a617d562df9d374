/** The page stands still while a browser takes a long text over; a Blob is handed on as it is. */
const LONG = 50_000;

export const toRequestBody = (text: string): BodyInit => (text.length > LONG ? new Blob([text]) : text);
