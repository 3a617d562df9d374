/** A browser looks after the focused field too early: before the page has made room for the keyboard. */
export const keepFocusInView = () => document.activeElement?.scrollIntoView({ block: 'nearest' });
