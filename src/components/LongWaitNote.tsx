import { useLongWait } from '@/core/hooks/useLongWait';

import { AtomText } from './AtomText';

/** Pictures can be on their way for minutes, and nothing else would say that they still are. */
export const LongWaitNote = () =>
  useLongWait() ? (
    <AtomText
      text="No answer has come yet. On a slow line this can take some minutes."
      textAlign="center"
      customStyles={{ paddingHorizontal: 32, paddingTop: 24 }}
    />
  ) : null;
