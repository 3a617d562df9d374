/** In characters: the draft of a bill of some 30 lines. */
const LONG = 50_000;

/** The page stands still while a browser takes a long text over; a Blob it hands on as it is. */
export const toRequestBody = (text: string): BodyInit => (text.length > LONG ? new Blob([text]) : text);
