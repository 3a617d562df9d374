import { useRef, useState } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { showFailure, useSuccess } from '@/core/messages';

type Props<Setting> = {
  stored: Setting;
  /** `whole` gives the record with the changes; ask it when it is this save's turn, for the ones before may be refused. */
  save: (changes: Partial<Setting>, whole: () => Setting) => Promise<APIResponse<object>>;
  onSaved: (showSuccess: (text: string) => void) => void;
};

/**
 * Settings that are saved at each choice. What was chosen shows at once as `shown`; a refused choice gives way again to
 * what the back end has confirmed.
 */
export function useInstantSaves<Setting extends object>({ stored, save, onSaved }: Props<Setting>) {
  const [confirmed, setConfirmed] = useState(stored);
  const [underway, setUnderway] = useState<Partial<Setting>[]>([]);
  const latest = useRef(stored);
  const showSuccess = useSuccess({ coversFailure: false });

  const confirm = (setting: Setting) => {
    latest.current = setting;
    setConfirmed(setting);
  };
  const choose = async (changes: Partial<Setting>) => {
    setUnderway((others) => [...others, changes]);
    const { statusCode, message } = await save(changes, () => ({ ...latest.current, ...changes }));
    setUnderway((others) => others.filter((other) => other !== changes));
    if (statusCode !== 200) return showFailure(message);
    confirm({ ...latest.current, ...changes });
    onSaved(showSuccess);
  };
  return {
    confirmed,
    shown: Object.assign({}, confirmed, ...underway) as Setting,
    isSaving: underway.length > 0,
    /** With the settings as they were read again. */
    confirm,
    choose: (changes: Partial<Setting>) => void choose(changes),
  };
}
