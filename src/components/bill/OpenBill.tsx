import { Fragment, useDeferredValue, useState, type ReactElement } from 'react';

import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBillDay } from '@/core/bills/useBillDay';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { useAppSelector } from '@/store';

const slices = { sale: 'addSale', purchase: 'addPurchase', expense: 'addExpense' } as const;

type Props = { kind: keyof typeof slices; children: ReactElement };

/** Around the screen of a bill, which starts afresh with each one: nothing of a bill's screen reaches the next bill. */
export function OpenBill({ kind, children }: Props) {
  const bill = useAppSelector((state) => state[slices[kind]].begun_at);
  useBillDay(kind, bill);
  const isFocused = useScreenFocus();
  const [shownBill, setShownBill] = useState(bill);
  // The fresh bill that a saved one leaves behind opens when the user comes to it.
  if (isFocused && shownBill !== bill) setShownBill(bill);
  // The frame answers the tap; the bill follows in slices that leave room for other touches.
  const isFrameShown = useDeferredValue(true, false);
  if (!isFrameShown) return <MoleculeScreen helpSection={false} />;
  return shownBill === bill ? <Fragment key={bill}>{children}</Fragment> : null;
}
