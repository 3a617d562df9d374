/*
 * Puts the two names into a question and passes the answer on as true or false. It neither merges
 * nor closes anything: both are up to the owner, who gets `onUpdate` for a no as well.
 */
import { Text } from 'react-native';

import { fontStyle } from '@/components/AtomText';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { questionDrawer, questionFont } from '@/components/MoleculeConfirmationDrawer';
import { MAX_GROWTH } from '@/core/textGrowth';
import { themeFontFamily } from '@/core/theme';

/**
 * Customers and distributors carry their name under different keys, and `nameOf` picks one by
 * `type`.
 */
type Party = { customer_name?: string; distributor_name?: string };

type Props = DrawerProps & {
  heading: string;
  /** "Purchase" for distributors. */
  type?: string;
  /** Is merged away. */
  customer: Party;
  /** Stays. */
  selectedCustomer: Party;
  /**
   * False must be handled too, for the button that declines calls nothing else.
   */
  onUpdate: (isWanted: boolean) => void;
};

/** Asks whether one customer or distributor shall be merged into another. */
export function DrawerMergeCustomer({ heading, type, customer, selectedCustomer, onUpdate, ...drawer }: Props) {
  // Only the exact text `Purchase` leads to the distributor's name; a missing `type` means a
  // customer.
  const nameOf = (party: Party) => (type === 'Purchase' ? party.distributor_name : party.customer_name);
  return (
    <MoleculeBottomDrawer
      {...questionDrawer}
      {...drawer}
      modalTitle={heading}
      footer={
        <DrawerAnswers
          left={{ title: "No, don't Merge", onPress: () => onUpdate(false) }}
          right={{ title: 'Yes, Merge now', onPress: () => onUpdate(true) }}
        />
      }
    >
      <Text maxFontSizeMultiplier={MAX_GROWTH} style={fontStyle(questionFont)}>
        {'Do you want to Merge '}
        <Text style={bold}>{nameOf(customer)}</Text>
        {' and '}
        <Text style={bold}>{`${nameOf(selectedCustomer)} ?`}</Text>
      </Text>
    </MoleculeBottomDrawer>
  );
}

/**
 * Sets the font family alone, since a `Text` within a `Text` takes size and colour from the outer
 * one.
 */
const bold = { fontFamily: themeFontFamily.semi_bold };
