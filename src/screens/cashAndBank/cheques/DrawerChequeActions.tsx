/*
 * Offers the actions that fit the state and direction of a cheque and reports the chosen one by
 * its name. chequeActions builds the list, and the component turns each entry into an option with
 * a colour and a press handler. Texts change with the direction, but the action names do not, so
 * the receiver can decide by name alone.
 */
import Banknote from 'lucide-react-native/icons/banknote';
import FileText from 'lucide-react-native/icons/file-text';
import Landmark from 'lucide-react-native/icons/landmark';
import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';
import Undo2 from 'lucide-react-native/icons/undo-2';

import { DrawerOptions, type DrawerOption } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/**
 * The same name can mean different deeds: remove deletes an open cheque but reverts a cleared one,
 * so the receiver must also look at the state of the cheque.
 */
export type ChequeAction = 'clear' | 'source' | 'remove' | 'cash';

type Option = Pick<DrawerOption, 'title' | 'details' | 'icon'> & { action: ChequeAction };

/**
 * Identical for open and cleared cheques, hence shared by both lists.
 */
const source: Option = {
  action: 'source',
  title: 'Go to Cheque Source',
  details: 'Opens Payment made via Cheque',
  icon: FileText,
};

function chequeActions(isOpen?: boolean, isReceived?: boolean): Option[] {
  // An undefined state counts as cleared, which is also the case before any cheque has been
  // selected.
  if (!isOpen) {
    const deed = isReceived ? 'Deposit' : 'Withdraw';
    return [
      { action: 'clear', title: `Edit Cheque ${deed} Txn`, details: 'Update the Cheque Transaction', icon: Pencil },
      source,
      {
        action: 'remove',
        title: 'Revert Cheque to Open',
        details: 'Delete the Txn & Revert Cheque to Open Cheques List',
        icon: Undo2,
      },
    ];
  }
  // An open issued cheque gets these three actions; a received one gets a fourth, because only
  // money coming in can be settled to cash.
  const actions: Option[] = [
    {
      action: 'clear',
      title: isReceived ? 'Deposit A/c Payee Cheque to Bank' : 'Withdraw Cheque from Bank',
      details: `${isReceived ? 'Increases' : 'Decreases'} the Bank Account Balance by Cheque Amount`,
      icon: Landmark,
    },
    source,
    { action: 'remove', title: 'Delete Cheque', details: 'Removes it from Open Cheques List', icon: Trash2 },
  ];
  if (!isReceived) return actions;
  const details = 'Increases the Cash-in-Hand Balance by Cheque Amount';
  return [...actions, { action: 'cash', title: 'Settle Bearer Cheque to Cash', details, icon: Banknote }];
}

type Props = DrawerProps & {
  is_cheque_open?: boolean;
  is_credit_cheque?: boolean;
  onSelect: (action: ChequeAction) => void;
};

/** What to do with a cheque. Its owner closes it. */
export const DrawerChequeActions = ({ is_cheque_open, is_credit_cheque, onSelect, ...drawer }: Props) => (
  <DrawerOptions
    {...drawer}
    modalTitle={is_cheque_open ? 'Open Cheque Actions' : 'Cleared Cheque Actions'}
    closeButtonText={ovStrings.dismiss}
    theme="primary"
    options={chequeActions(is_cheque_open, is_credit_cheque).map(({ action, ...option }) => ({
      ...option,
      color: themeColors.secondary,
      // The action is taken out of the option and kept in this closure, so DrawerOptions needs to
      // know nothing about cheques.
      onPress: () => onSelect(action),
    }))}
  />
);
