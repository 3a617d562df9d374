export const pause = (ms: number) => new Promise<undefined>((resolve) => setTimeout(resolve, ms));

/** For what a dead line must not hold up: nothing comes where it takes longer. */
export const waitAtMost = <Result>(ms: number, awaited: Promise<Result>) => Promise.race([awaited, pause(ms)]);
