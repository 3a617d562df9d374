const SCREEN = '[role=main]';

/** What had the focus last in each screen. */
const focused = new WeakMap<Element, HTMLElement>();
let isByKeys = false;

/** Remembers where in a screen the user was. */
export function followFocus() {
  document.addEventListener('keydown', () => (isByKeys = true), true);
  document.addEventListener('pointerdown', () => (isByKeys = false), true);
  document.addEventListener('focusin', ({ target }) => {
    const screen = (target as HTMLElement).closest(SCREEN);
    if (screen) focused.set(screen, target as HTMLElement);
  });
}

/** A screen that is covered loses the focus. When it is in front again, whoever uses keys goes on where he was. */
export const returnFocus = () =>
  void setTimeout(() => {
    if (!isByKeys || document.activeElement !== document.body) return;
    const screen = [...document.querySelectorAll(SCREEN)].findLast((element) => element.checkVisibility());
    if (screen) focused.get(screen)?.focus({ preventScroll: true });
  });
