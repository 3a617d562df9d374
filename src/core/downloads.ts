import { reportError } from '@/platform/crashReporter';
import { isNameTaken, writeDownload } from '@/platform/downloadFolder';
import { store } from '@/store';
import { setPermissionDrawerState } from '@/store/application';

import { checkPermission } from './deviceServices';
import { showFailure, useSuccess } from './messages';

const types = {
  pdf: 'application/pdf',
  xlsx: 'application/vnd.ms-excel',
  png: 'image/png',
} as const;

type FileToSave = {
  /** Without its ending. What no file name can hold, such as "/", becomes "_". */
  name: string;
  kind: keyof typeof types;
  /** The content, or what makes it: asked for only once the user has allowed the file. */
  base64: string | (() => Promise<string>);
  /** What a second file of the same name is called; "replace" writes over the first. */
  numbering: (number: number) => string | undefined;
  /** What the user reads in place of the file's name. */
  title?: string;
};

/** "name_1" for invoices, "name (1)" for statements, receipts and reports; posters replace the one before. */
export const numberings = {
  underscore: (number: number) => `_${number}`,
  brackets: (number: number) => ` (${number})`,
  replace: () => undefined,
} satisfies Record<string, FileToSave['numbering']>;

const fileName = (name: string) => name.replace(/[/\\:*?"<>|\p{Cc}]/gu, '_').trim() || 'file';

/** Saves a file into the phone's Download folder, and tells how that went. False where it is not saved. */
export function useDownload() {
  const showSuccess = useSuccess();
  return async (file: FileToSave) => {
    const { isSaved, message } = await saveDownload(file);
    (isSaved ? showSuccess : showFailure)(message);
    return isSaved;
  };
}

/** There is no message after a refused permission, for which the screen shows its `GrantPermissionDrawer`. */
export async function saveDownload({
  name,
  kind,
  base64,
  numbering,
  ...shown
}: FileToSave): Promise<{ isSaved: boolean; message?: string }> {
  try {
    const { status } = await checkPermission();
    if (status !== 'granted') {
      store.dispatch(setPermissionDrawerState(true));
      return { isSaved: false };
    }
    const content = typeof base64 === 'string' ? base64 : await base64();
    if (!content) throw new Error('The file has no content');
    const plainName = fileName(name);
    const title = shown.title || plainName;
    let free = plainName;
    for (let number = 1; await isNameTaken(`${free}.${kind}`); number++) {
      const addition = numbering(number);
      if (addition === undefined) break;
      free = plainName + addition;
    }
    await writeDownload(`${free}.${kind}`, types[kind], content, title);
    return { isSaved: true, message: `${title} has been downloaded` };
  } catch (error) {
    reportError(error);
    return { isSaved: false, message: 'The file could not be saved. Please try again' };
  }
}
