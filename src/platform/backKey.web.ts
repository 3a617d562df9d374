// The browser's back button is the phone's back key. Extra history entries, always on top of the page's first one,
// receive the press and are put back at once, so that no press leaves the application by surprise: two of them, as a
// second press can come before a slow phone has answered the first.

type Handlers = (() => boolean)[];

const ofScreens: Handlers = [];
const ofWindows: Handlers = [];

const join = (handlers: Handlers, handler: () => boolean) => {
  handlers.push(handler);
  return () => {
    const at = handlers.lastIndexOf(handler);
    if (at >= 0) handlers.splice(at, 1);
  };
};

/** Asks `handler` at each press of the back key, the newest handler first, until one says that it took it. */
export const onBackKey = (handler: () => boolean): (() => void) => join(ofScreens, handler);

/** The same for a window over the screens. It is asked before them, also where a screen came back under it. */
export const onBackKeyOfWindow = (handler: () => boolean): (() => void) => join(ofWindows, handler);

const pressBackKey = () => {
  // A copy: a handler that closes a drawer takes itself off the list.
  for (const handler of [...ofScreens, ...ofWindows].reverse()) if (handler()) return;
};

const arm = () => {
  for (let entry = (history.state?.backKey ?? 0) + 1; entry <= 2; entry += 1) history.pushState({ backKey: entry }, '');
};

if (typeof window !== 'undefined' && typeof window.addEventListener === 'function') {
  // Browsers skip entries that were added without a touch or a key, so the entry is renewed with each.
  window.addEventListener('pointerdown', arm, true);
  window.addEventListener('keydown', arm, true);
  window.addEventListener('popstate', () => {
    arm();
    pressBackKey();
  });
  document.addEventListener('keydown', (event) => {
    // An open drawer hears Escape itself.
    const drawerIsOpen = document.querySelector('[role="dialog"][aria-modal="true"]') !== null;
    if (event.key === 'Escape' && !event.defaultPrevented && !drawerIsOpen) pressBackKey();
  });
}
