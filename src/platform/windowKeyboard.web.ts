/** A browser opens the keyboard by itself. */
export const useWindowKeyboard = () => {};
