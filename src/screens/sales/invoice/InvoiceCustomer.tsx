/*
 * Shows who an invoice is for and, separately, what that customer still owes. The customer block
 * builds its second line by the kind of business, offers editing only for a customer with an id,
 * and adds a hint when the GSTIN saved with the bill differs from the customer's present one. For
 * that comparison null and an empty string are the same, but an undefined buyer_gstin means
 * unknown and gives no hint. The due row hands a press to its caller only after it has been on the
 * screen for a moment.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { WhatsAppIcon } from '@/components/art/WhatsAppIcon';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, LINK_FONT, NOTE_FONT, ROW_FONT } from '@/components/AtomText';
import { HintBand } from '@/components/HintBand';
import type { SaleInvoice } from '@/api/saleInvoices';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getNameInitials, INR, type Amount } from '@/core/values';
import { rootNavigate } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import { ADD_CUSTOMER_TYPES } from '@/screens/customers';
import { store } from '@/store';
import { selectCustomer } from '@/store/customer';

import { EInvoiceStatus } from '../bill/eInvoice';

/**
 * The invoice may come without a customer; whoever renders these components has to check that
 * first.
 */
type Customer = NonNullable<SaleInvoice['customer_detail']>;

const identityLine = (customer: Customer, isRetail: boolean) => {
  // The age is joined to the end without a separator, and for retail only: a gender "F" and an age
  // text "30" with no mobile number give "F(30)".
  const age = customer.customer_age_txt ? `(${customer.customer_age_txt})` : '';
  const parts = isRetail
    ? [customer.customer_mobile_number, customer.customer_gender]
    : [customer.district_name, customer.customer_gstin];
  // Empty parts are dropped before joining, so a missing district leaves the GSTIN alone and no
  // stray bar.
  return parts.filter(Boolean).join(' | ') + (isRetail ? age : '');
};

/**
 * The route params do not carry the customer. It travels through the store, so it is put there
 * before the other screen opens.
 */
const editCustomer = (customer: Customer) => {
  store.dispatch(selectCustomer(customer));
  rootNavigate(SalesScreens.ScrAddCustomer, {
    view: ADD_CUSTOMER_TYPES.edit,
    toScreen: SalesScreens.ScrSaleViewSaleInvoice,
  });
};

/** The paper has the GSTIN with which the bill was saved. A registered invoice keeps it. */
const hasOldGstin = ({ customer_id, customer_gstin }: Customer, sale: SaleInvoice['sale_detail'] = {}) =>
  Boolean(customer_id) &&
  sale.buyer_gstin !== undefined &&
  (sale.buyer_gstin || null) !== (customer_gstin || null) &&
  Number(sale.e_invoice_status_code) !== EInvoiceStatus.success;

/**
 * An undefined sale is allowed: hasOldGstin then takes an empty one, finds no buyer_gstin and
 * shows no hint.
 */
type Props = { customer: Customer; sale: SaleInvoice['sale_detail']; isRetail: boolean };

/** Who gets the invoice. */
export const InvoiceCustomer = ({ customer, sale, isRetail }: Props) => (
  <>
    <View style={styles.customer}>
      <View aria-hidden style={styles.tile}>
        <AtomText text={getNameInitials(customer.customer_name)} fontProperty={LINK_FONT} />
      </View>
      <View style={styles.texts}>
        <AtomText text={customer.customer_name} ellipsis fontProperty={ROW_FONT} />
        <View style={styles.row}>
          <AtomText text={identityLine(customer, isRetail)} ellipsis fontProperty={NOTE_FONT} customStyles={styles.shrinking} />
          {customer.customer_id ? (
            <AtomText text={ovStrings.bills.edit_customer} fontProperty={LINK_FONT} onPress={() => editCustomer(customer)} />
          ) : null}
        </View>
      </View>
    </View>
    {hasOldGstin(customer, sale) && <HintBand text="The paper has the GSTIN as billed. Save the bill again to change it" />}
  </>
);

/** It comes with the invoice, and pushes up the buttons above it: a thumb on its way to "Print Now" must not write to the customer. */
const SETTLING_TIME = 700;

/** What is still due, and the way to ask for it. */
export function InvoiceDue({ balance, onRemind }: { balance: Amount | undefined; onRemind: () => void }) {
  // The initialiser runs once per mount, so later renders do not start the waiting time again; a
  // row that was removed and comes back does.
  const [shownAt] = useState(() => Date.now());
  const remind = () => {
    // An early press is dropped, not delayed: at 700 ms after mounting nothing happens, at 701 ms
    // onRemind is called.
    if (Date.now() - shownAt > SETTLING_TIME) onRemind();
  };
  return (
    <View style={styles.due}>
      <AtomText text={`Amt Due: ${INR(balance)}`} fontProperty={ROW_FONT} />
      <AtomPressable onPress={remind} style={styles.remind}>
        <AtomText text="Remind to Pay" fontProperty={LINK_FONT} />
        <WhatsAppIcon size={18} color={themeColors.secondary} />
      </AtomPressable>
    </View>
  );
}

/**
 * In the second line the identity text shrinks, so that a long one is cut short before it can push
 * the edit link off the row.
 */
const styles = StyleSheet.create({
  customer: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  tile: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  texts: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  shrinking: { flexShrink: 1 },
  due: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 16,
    backgroundColor: themeColors.yellowLight,
  },
  remind: { flexDirection: 'row', alignItems: 'center', gap: 6 },
});
