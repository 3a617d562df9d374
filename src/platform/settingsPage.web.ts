/** A page cannot open the browser's settings. */
export const canOpenSettingsPage = false;
export const openSettingsPage = async () => {};
