/** A phone runs the application once. A browser can have it open in several tabs. */
export const onOpenedInOtherTab = (_listener: () => void) => {};

export const startTabAgain = () => {};
