/*
 * Edits a customer's credit limit and credit days in a draft of its own. Typed text becomes whole
 * numbers, and a checkbox stands for the special case of 0 days. Only saving hands the two values
 * to the parent, after which the drawer closes. The info icon defined here is also used by the
 * FSSAI drawer.
 */
import { StyleSheet, View } from 'react-native';
import Info from 'lucide-react-native/icons/info';

import { AtomCheckbox } from '@/components/AtomCheckbox';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { LABEL_FONT } from '@/components/inputs/FieldLabel';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { RUPEE_SYMBOL, withoutGrouping } from '@/core/values';
import type { Customer } from '@/store/customer';

type CreditDetails = Pick<Customer, 'credit_limit' | 'credit_days'>;

type Props = DrawerProps & { customer: Customer; onSaveCreditDetails: (details: CreditDetails) => void };

/**
 * Accepts the number and the text, as the record may hold either. Undefined is not zero: a
 * customer without credit days has no month-end rule.
 */
const isZero = (days: Customer['credit_days']) => days === 0 || days === '0';

/** Whole rupees and whole days; an empty field is no 0. */
const toWhole = (text: string) => {
  // parseInt stops at the first character that is no digit, so '1,500' would become 1 if its
  // grouping stayed in. '12.7' gives 12.
  const number = Number.parseInt(withoutGrouping(text), 10);
  // An emptied field gives NaN, which must not turn into 0, since 0 days has a meaning of its own.
  return Number.isNaN(number) ? undefined : number;
};

export const infoMark = <Info size={14} color={themeColors.gray4} style={{ marginLeft: 4 }} />;

/** How much a customer may owe, and for how long. No days at all mean that invoices fall due at each month's end. */
export function DrawerAddCreditDetails({ customer, onSaveCreditDetails, ...drawer }: Props) {
  const { parties } = ovStrings;
  const { credit_limit, credit_days } = customer;
  // isMonthEnd is derived once and then kept apart from the days. Typing 0 into the days therefore
  // does not tick the box and hide the input under the user's hands.
  const { form, change } = useGivenForm({ credit_limit, credit_days, isMonthEnd: isZero(credit_days) }, customer);
  const save = () => {
    // The fields are picked one by one so that isMonthEnd, which serves the drawer alone, stays
    // out of the customer record.
    onSaveCreditDetails({ credit_limit: form.credit_limit, credit_days: form.credit_days });
    drawer.onCloseModal?.();
  };
  // The checkbox changes flag and days together. Ticking it at 30 days sets them to 0; unticking
  // leaves them undefined and does not bring the 30 back, because a remaining 0 would still mean
  // the month's end.
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={parties.add_credit_details}>
      <DrawerForm action={ovStrings.btn_save} onPress={save}>
        <AtomTextGroupInput
          componentTitle={parties.credit_limit}
          labelIcon={infoMark}
          inputPrefix={RUPEE_SYMBOL}
          decimals={0}
          inpValue={form.credit_limit}
          onChangeText={(text) => change({ credit_limit: toWhole(text) })}
        />
        <AtomText text={parties.credit_days} fontProperty={LABEL_FONT} marginBottom={8} />
        <View style={styles.monthEnd}>
          <AtomCheckbox
            aria-label={parties.invoice_due_every_month}
            isChecked={form.isMonthEnd}
            onPress={() => change({ isMonthEnd: !form.isMonthEnd, credit_days: form.isMonthEnd ? undefined : 0 })}
          />
          <AtomText text={parties.invoice_due_every_month} theme="headline_4" />
        </View>
        {form.isMonthEnd ? null : (
          <AtomTextGroupInput
            componentTitle={parties.credit_days}
            decimals={0}
            inpValue={form.credit_days}
            onChangeText={(text) => change({ credit_days: toWhole(text) })}
          />
        )}
      </DrawerForm>
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  monthEnd: { flexDirection: 'row', alignItems: 'center', marginBottom: 24 },
});
