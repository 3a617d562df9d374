/** Only a browser is walked through with keys. */
export const followFocus = () => {};
export const returnFocus = () => {};
