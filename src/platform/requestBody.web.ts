/** In characters: the draft of a bill of some 30 lines. A Blob is handed on as it is, a text is taken over letter by letter. */
const LONG = 50_000;

/**
 * The page stands still while a browser takes a request over. Each gets a moment of its own, apart from the press or the
 * screen that has asked for it, so that keys and touches are answered in between.
 */
export const toRequestBody = (text: string): string | Promise<BodyInit> =>
  new Promise((resolve) => setTimeout(() => resolve(text.length > LONG ? new Blob([text]) : text)));
