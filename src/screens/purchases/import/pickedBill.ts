import { checkPermission } from '@/core/deviceServices';
import { showFailure } from '@/core/messages';
import { pickFiles } from '@/platform/filePicker';
import { store } from '@/store';
import { setPermissionDrawerState } from '@/store/application';

const FAILURE = 'Unable to upload, please try renaming the file';

/** A refusal leads to the phone's settings. */
export async function mayReadFiles() {
  const { status } = await checkPermission();
  if (status === 'granted') return true;
  store.dispatch(setPermissionDrawerState(true));
  return false;
}

/** The Base64 text of one file; nothing when the user cancels or may not, or after a failure, which it tells. */
export async function pickBillFile(type: '*/*' | 'application/pdf') {
  try {
    if (!(await mayReadFiles())) return undefined;
    const chosen = await pickFiles(type);
    if (!chosen) return undefined;
    if (!chosen[0]) throw new Error('The file has no address');
    const content = await chosen[0].readBase64();
    if (!content) showFailure('The file is empty');
    return content || undefined;
  } catch {
    showFailure(FAILURE);
    return undefined;
  }
}
