/** A phone hands a request over at once. */
export const requestTurn = (): Promise<void> | undefined => undefined;
