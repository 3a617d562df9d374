/** Lets waiting touches and the drawing of what has changed go first. Between two heavy steps it halves the pause. */
export const nextTurn = () => new Promise<void>((resolve) => setTimeout(resolve));
