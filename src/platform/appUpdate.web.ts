/** A browser always runs the newest version. */
export const isUpdateWaiting = () => Promise.resolve(false);
export const installUpdate = () => Promise.resolve();
export const onDownloaded = (_take: (bytes: number) => void) => {};
