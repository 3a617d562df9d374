/** In characters: the draft of a bill of some 30 lines. */
const LONG = 50_000;

/**
 * The page stands still while a browser takes a long text over. It hands on a Blob as it is, and the making of that has
 * a moment of its own, before which keys and touches are answered.
 */
export const toRequestBody = (text: string): string | Promise<Blob> =>
  text.length > LONG ? new Promise((resolve) => setTimeout(() => resolve(new Blob([text])))) : text;
