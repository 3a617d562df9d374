import BlobUtil from 'react-native-blob-util';

const folder = () => BlobUtil.fs.dirs.LegacyDownloadDir;

export const isNameTaken = (name: string): Promise<boolean> => BlobUtil.fs.exists(`${folder()}/${name}`);

/** Puts a file into the folder that the user finds under "Downloads", and tells of it in the status bar. */
export async function writeDownload(name: string, type: string, base64: string, title: string): Promise<void> {
  if (!(await BlobUtil.fs.exists(folder()))) await BlobUtil.fs.mkdir(folder());
  const path = `${folder()}/${name}`;
  await BlobUtil.fs.writeFile(path, base64, 'base64');
  await BlobUtil.android.addCompleteDownload({
    title,
    description: 'Click on this notification to view',
    mime: type,
    path,
    showNotification: true,
  });
}
