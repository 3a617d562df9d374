/**
 * Listens for parts of the program that are read when they are first needed, and are gone with the release of a page
 * that was left open. Where only the connection is, nobody is told: the next press reads them.
 */
export function onPartGone(listener: () => void) {
  const look = async (file: string) => {
    const { status, headers } = await fetch(file, { method: 'HEAD' });
    // Many a web server answers with the page in place of a missing file.
    if (status === 404 || (status === 200 && headers.get('content-type')?.includes('html'))) listener();
  };
  const hear = ({ target, error, filename }: ErrorEvent) => {
    const file = target instanceof HTMLScriptElement ? target.src : error instanceof SyntaxError && filename;
    if (file) look(file).catch(() => {});
  };
  // What happens to an element does not rise to the window, and is heard only on its way down.
  window.addEventListener('error', hear, true);
}
