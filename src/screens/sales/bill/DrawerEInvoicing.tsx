/*
 * Shows how an e-invoice stands and offers the next step. The status code picks the two texts from
 * a table and names the right-hand button. The drawer sends nothing itself: it hands the code to
 * onUpdate and leaves it to the caller what follows. Acknowledgement and IRN appear for a
 * registered invoice only, while errors are listed for every status that brings them.
 */
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { themeColors, themeFontFamily } from '@/core/theme';
import type { SaleState } from '@/store/addSale';

import { EInvoiceStatus } from './eInvoice';

type Props = DrawerProps & {
  e_invoice_info: SaleState['e_invoice'];
  /**
   * Gets the status that the drawer was showing, not a new one.
   */
  onUpdate: (status: number) => void;
};

/**
 * Partial, because a code may have no texts here. Both lines are then given undefined, and the
 * rest of the drawer still works.
 */
const texts: Partial<Record<number, { first: string; question: string }>> = {
  [EInvoiceStatus.success]: {
    first: 'Please find the Confirmation Detail Below',
    question: 'What do you wish to do next?',
  },
  [EInvoiceStatus.pending]: {
    first: 'Please resolve the Warnings Shown Below',
    question: 'Do you want to retry E-Invoicing?',
  },
  [EInvoiceStatus.required]: {
    first: 'E-Invoicing is Required for this Invoice as per the Govt Regulations',
    question: 'Do you want to attempt E-Invoicing?',
  },
};

/** How far an invoice's registration with the government has come, and the next step of it. */
export function DrawerEInvoicing({ e_invoice_info: info, onUpdate, ...drawer }: Props) {
  // Number makes a code that comes as text fit for the strict comparison below. A missing code
  // becomes 0, and the right-hand button then does nothing, as `status && onUpdate(status)` stops
  // there.
  const status = Number(info.e_invoice_status_code ?? 0);
  const isRegistered = status === EInvoiceStatus.success;
  const errors = info.e_invoice_errors ?? [];
  // `as const` keeps each entry a pair, so that label and value can be taken apart in the map. The
  // label is also the key of its row and must differ from the others.
  const details = [
    ['Ack No: ', info.ack_no],
    ['Ack Date: ', info.ack_date],
    ['IRN: ', info.irn],
  ] as const;
  return (
    <MoleculeBottomDrawer
      {...drawer}
      modalTitle={`E-Invoicing: ${info.e_invoice_status ?? ''}`}
      footer={
        <DrawerAnswers
          left={{ title: 'Decline', onPress: drawer.onCloseModal }}
          right={{ title: isRegistered ? 'Show Invoice' : 'Proceed', onPress: () => status && onUpdate(status) }}
        />
      }
    >
      <View style={styles.content}>
        <AtomText text={texts[status]?.first} />
        {isRegistered && (
          <View style={styles.box}>
            {details.map(([label, value]) => (
              <AtomText key={label} text={`${label}${value ?? ''}`} fontProperty={{ fontTheme: 'headline_4' }} />
            ))}
          </View>
        )}
        {errors.map(({ error }, index) => (
          <View key={index} style={[styles.box, styles.error]}>
            <AtomText text={error} fontProperty={{ fontTheme: 'headline_4' }} />
          </View>
        ))}
        <AtomText text={texts[status]?.question} fontProperty={{ customStyle: { fontFamily: themeFontFamily.semi_bold } }} />
      </View>
    </MoleculeBottomDrawer>
  );
}

/**
 * The error style is laid over the box style, so its border colour replaces the grey one.
 */
const styles = StyleSheet.create({
  content: { gap: 16, padding: 16 },
  box: { gap: 8, padding: 12, borderRadius: 8, borderWidth: 1, borderColor: themeColors.gray5 },
  error: { borderColor: themeColors.redBorderPrimary, backgroundColor: themeColors.pinkLightBg },
});
