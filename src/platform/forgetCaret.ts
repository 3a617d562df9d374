/** A phone's caret goes with its field. */
export const forgetCaret = () => {};
