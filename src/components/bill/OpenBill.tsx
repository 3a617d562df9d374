import { Fragment, useDeferredValue, useState, type ReactElement } from 'react';

import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';

type Props = {
  /** The moment at which the open bill was begun. */
  bill: number | undefined;
  children: ReactElement;
};

/** Around the screen of a bill, which starts afresh with each one: nothing of a bill's screen reaches the next bill. */
export function OpenBill({ bill, children }: Props) {
  const isFocused = useScreenFocus();
  const [shownBill, setShownBill] = useState(bill);
  // The fresh bill that a saved one leaves behind opens when the user comes to it.
  if (isFocused && shownBill !== bill) setShownBill(bill);
  // The frame answers the tap; the bill follows in slices that leave room for other touches.
  const isFrameShown = useDeferredValue(true, false);
  if (!isFrameShown) return <MoleculeScreen helpSection={false} />;
  return shownBill === bill ? <Fragment key={bill}>{children}</Fragment> : null;
}
