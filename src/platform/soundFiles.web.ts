/** A browser keeps no files. */
export const findSoundFile = () => undefined;
export const downloadSoundFile = async () => undefined;
