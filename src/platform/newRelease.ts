/** On a phone the whole program is there from the start. */
export const onPartGone = (_listener: () => void) => {};
