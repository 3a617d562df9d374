import { timeOuts } from '@/api/apiEndpoints';
import type { APIResponse } from '@/api/fetchAPI';
import { useBusy } from '@/core/hooks/useBusy';
import { useStay } from '@/core/hooks/useStay';
import { showFailure } from '@/core/messages';
import { watchSignIn } from '@/core/signIn';
import { goBack, returnOr } from '@/navigation/navigation';

export type Save = {
  send: () => Promise<APIResponse<object>>;
  /** Only while the same business is open. */
  onSaved?: () => void;
  /** A choice that was not stored must not look as if it were. */
  onRefused?: () => void;
  /** The screen stays after the save. */
  stays?: boolean;
};

/** The save of a settings form: says how it went, and goes back once that could be read. */
export function useFormSave() {
  const stay = useStay();
  return useBusy(async ({ send, onSaved, onRefused, stays }: Save) => {
    const isSameBusiness = watchSignIn();
    const { statusCode, message } = await send();
    if (statusCode !== 200) {
      onRefused?.();
      return showFailure(message);
    }
    if (!isSameBusiness()) return;
    onSaved?.();
    const isHere = await stay(stays ? 0 : timeOuts.successNavigationTimeout, 'Updated Successfully');
    if (!stays && isHere) returnOr(goBack);
  });
}
