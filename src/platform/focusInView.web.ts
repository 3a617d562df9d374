/** A browser looks after the focused field too early: before the page has made room for the keyboard. */
export function keepFocusInView() {
  const focused = document.activeElement;
  // Whoever has pressed a row, and scrolled on, is no longer there.
  if (focused?.matches('input, textarea')) focused.scrollIntoView({ block: 'nearest' });
}
