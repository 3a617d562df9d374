/**
 * A field that is left keeps its caret in a browser. Under a covered screen it has no place to be drawn, and the browser
 * looks for the nearest one at every picture.
 */
export const forgetCaret = () =>
  document.addEventListener('focusout', ({ relatedTarget }) => {
    if (relatedTarget) return;
    setTimeout(() => {
      if (document.activeElement === document.body) document.getSelection()?.removeAllRanges();
    });
  });
