/** For a scroll view that has become lower, by the keyboard for instance. A phone's own does this by itself. */
export const keepFocusInView = () => {};
