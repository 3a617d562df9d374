/*
 * Edits an opening balance and its date in a drawer. The form keeps the amount as it is typed;
 * saving first checks the form, then converts the amount and hands both to the owner, after which
 * the drawer closes. Whether the party is a distributor affects only the wording and the colour,
 * not the amount that is saved.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Info from 'lucide-react-native/icons/info';

import { useGivenForm } from '@/core/hooks/useGivenForm';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { RUPEE_SYMBOL } from '@/core/values';

import { AtomDatePicker } from './AtomDatePicker';
import { AtomText } from './AtomText';
import { AtomTextGroupInput } from './AtomTextGroupInput';
import { DrawerForm } from './inputs/DrawerForm';
import { openingBalanceProblem, readOpeningBalance, type OpeningBalance } from './inputs/openingBalance';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

type Props = DrawerProps & {
  data?: OpeningBalance | null;
  isDistributor?: boolean;
  onSave: (balance: OpeningBalance) => void;
};

/** What a party owed, or was owed, when its account began. */
export function DrawerAddOpeningBalance({ data, isDistributor, onSave, ...drawer }: Props) {
  const { parties } = ovStrings;
  // The amount may be text, so it is compared as a number: null, 0 and "0.00" all give the title
  // for adding, while 250 and -250 give the one for editing.
  const isEdited = Number(data?.openingBalance ?? 0) !== 0;
  const title = isEdited ? parties.edit_opening_balance : parties.add_opening_balance;
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={title}>
      <Body
        data={data}
        isDistributor={isDistributor}
        onSave={(balance) => {
          // Reached only with a balance that passed the check, so a refused one leaves the drawer
          // open with its text intact.
          onSave(balance);
          drawer.onCloseModal?.();
        }}
      />
    </MoleculeBottomDrawer>
  );
}

/**
 * Built once outside the component, as both fields show the same icon and nothing in it depends on
 * props.
 */
const labelIcon = <Info size={14} color={themeColors.gray4} style={{ marginLeft: 4 }} />;

function Body({ data, isDistributor, onSave }: Pick<Props, 'data' | 'isDistributor' | 'onSave'>) {
  const { parties } = ovStrings;
  // The date is taken over as given and may be missing; its field is then empty.
  const { form, change, field } = useGivenForm<OpeningBalance>({
    // A zero handed in is no amount yet, also when it comes as text; one typed here is. So the field only hints at
    // it: typed over a zero that stands there, another one would be no change.
    openingBalance: Number(data?.openingBalance ?? 0) === 0 ? '' : data?.openingBalance,
    openingBalanceDate: data?.openingBalanceDate,
  });
  const [isPickingDate, setIsPickingDate] = useState(false);
  // Red goes with money to be paid, green with money to be received. The label, its border and the
  // typed amount share the colour, so they cannot disagree.
  const color = isDistributor ? themeColors.red : themeColors.greenDarkAccent;

  // Run by the save button and also by submitting from the amount field, so both ways go through
  // the same check.
  const save = () => {
    // A problem comes back as the text to show; an empty result means the form can be saved.
    const problem = openingBalanceProblem(form);
    // The amount is converted only after the check has passed. The spread keeps the date, and the
    // converted amount must follow it to replace the typed text.
    if (problem) showFailure(problem);
    else onSave({ ...form, openingBalance: readOpeningBalance(form.openingBalance) });
  };

  return (
    <DrawerForm action={ovStrings.btn_save} onPress={save}>
      <View style={[styles.direction, { borderColor: color }]}>
        <AtomText
          text={isDistributor ? parties.you_ll_pay : parties.you_ll_receive}
          fontProperty={{ fontTheme: 'headline_4', customStyle: { color, fontFamily: themeFontFamily.semi_bold } }}
        />
      </View>
      <AtomTextGroupInput
        componentTitle={parties.opening_balance}
        labelIcon={labelIcon}
        inputPrefix={RUPEE_SYMBOL}
        inputColor={color}
        inpPlaceholder="0"
        isSigned
        {...field('openingBalance')}
        onSubmit={save}
      />
      <AtomTextGroupInput
        componentTitle={parties.opening_balance_date}
        labelIcon={labelIcon}
        isKeyboardOpenOnClick
        rightIcon={<CalendarDays size={24} color={themeColors.dark} />}
        inpValue={form.openingBalanceDate ? dayjs(form.openingBalanceDate).format('DD-MMM-YYYY') : ''}
        onPress={() => setIsPickingDate(true)}
      />
      {isPickingDate && (
        <AtomDatePicker
          date={form.openingBalanceDate}
          onClose={() => setIsPickingDate(false)}
          onChangeDate={(openingBalanceDate) => {
            // The calendar is mounted only while picking, so it is taken away here as well as on
            // closing; each opening starts from the date then in the form.
            setIsPickingDate(false);
            change({ openingBalanceDate });
          }}
        />
      )}
    </DrawerForm>
  );
}

const styles = StyleSheet.create({
  direction: {
    alignSelf: 'flex-start',
    justifyContent: 'center',
    height: 36,
    paddingHorizontal: 14,
    marginBottom: 16,
    borderWidth: 1,
    borderRadius: 18,
  },
});
