import type { ComponentProps, ReactNode } from 'react';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { ovStrings } from '@/core/strings';
import { Mode } from '@/store/modes';

import { HeaderLink } from './HeaderLink';
import type { useLeaveQuestion } from './useLeaveQuestion';
import type { useSavedBill } from './useSavedBill';

// Sale and purchase are built from this folder. `OpenBill` lets a screen start afresh with each bill and gives that its day,
// `useSavedBill` reads a saved one anew, `useLaterPayments` what was paid on it since. `useBillDraft` keeps the draft,
// `useLeaveQuestion` asks on leaving, `ReturnAdjustment` sets returns off. `useBillSaving` of `core/bills` saves it.

type Props = {
  mode: Mode;
  titles: { [Each in Mode]: string };
  hasLines: boolean;
  leaving: ReturnType<typeof useLeaveQuestion>;
  saved: ReturnType<typeof useSavedBill>;
  /** It is being saved or deleted. */
  isBusy: boolean;
  /** In the header of an open bill; a saved one can be deleted there. */
  help: ComponentProps<typeof HeaderLink>;
  onDelete: () => void;
  /** Under an open bill with lines: what was rounded off, and the bar that saves. */
  roundOff: ReactNode;
  saveBar: ReactNode;
  /** Under a saved bill. */
  viewBar: ReactNode;
  /** The scrolling part. */
  bill: ReactNode;
  /** The drawers. */
  children: ReactNode;
};

/** Around a sale or a purchase that is entered, looked at or changed. */
export function BillScreen(props: Props) {
  const { mode, hasLines, leaving, saved, isBusy } = props;
  const isViewed = mode === Mode.view;
  const openBar = hasLines ? props.saveBar : null;
  return (
    <MoleculeScreen
      title={props.titles[mode]}
      helpSection={false}
      rightComponent={
        isBusy || saved.isEmpty ? null : isViewed ? (
          <HeaderLink
            icon={Trash2}
            text={ovStrings.bills.delete_invoice}
            onPress={saved.isComplete ? props.onDelete : saved.reload}
          />
        ) : (
          <HeaderLink {...props.help} />
        )
      }
      onBackPress={leaving.onBackPress}
      answersArrow
      held={isBusy && leaving.held}
      isLoading={saved.isEmpty && saved.isLoading}
      bottomStrip={!isViewed && hasLines && props.roundOff}
      bottomBar={saved.isEmpty ? null : isViewed ? props.viewBar : openBar}
    >
      {!saved.isEmpty ? props.bill : !saved.isLoading && <MoleculeTryAgain message={saved.failure} onTryAgain={saved.reload} />}
      {props.children}
      <MoleculeConfirmationDrawer {...leaving.leaveDrawer} />
    </MoleculeScreen>
  );
}
