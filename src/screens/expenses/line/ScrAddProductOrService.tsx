/*
 * Takes the quantity, unit rate and GST of one expense line and puts the line into the open
 * expense. The form holds the entries as typed, and at each render fromForm derives from them the
 * line that the bottom bar prices and that the button adds. HSN codes are loaded alongside; a code
 * typed before they arrive waits in a ref and is looked up once they are there. The lines in the
 * store change first, then the next screen opens.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Info from 'lucide-react-native/icons/info';

import { getHsnGstRates } from '@/api/medicines';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { GstRateField } from '@/components/GstRateField';
import { HintBand } from '@/components/HintBand';
import { FieldChoice } from '@/components/inputs/FieldChoice';
import { fieldRows } from '@/components/inputs/fieldRows';
import { MoleculeActionBar } from '@/components/MoleculeActionBar';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { ProductHead } from '@/components/ProductHead';
import { changeExpenseLines } from '@/core/expenses/changeExpense';
import { getExpenseItemAmount } from '@/core/expenses/expenseAmounts';
import { useForm } from '@/core/hooks/useForm';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useOpening } from '@/core/hooks/useOpening';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR, readDecimal, RUPEE_SYMBOL } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';
import type { ExpenseLine } from '@/store/addExpense';

import { findProblem, fromForm, taxOf, toForm, withLine } from './expenseLine';

type Params = ParamsByRoute['ScrAddProductOrService'];

/** One line of an expense: how much of it, and at which rate. */
export function ScrAddProductOrService() {
  // A visit to the help brings nothing back, and must not empty the form.
  const opening = useHeldParams<'ScrAddProductOrService'>(({ selectedProduct }) => selectedProduct !== undefined);
  // A new key mounts a new LineForm, so the entries, the waiting code and the mark of having been
  // added all start over together.
  return <LineForm key={useOpening(opening)} {...opening} />;
}

/**
 * The order counts: the form shows entry 1 when including_gst is set and entry 0 otherwise, and
 * choosing compares with entry 1.
 */
const GST_CHOICES = ['Excluding gst', 'Including gst'] as const;

/**
 * The search and the expense itself both lead here. fromScreen decides whether the line is added
 * or edited, and toScreen where to go afterwards.
 */
function LineForm({ selectedProduct, toScreen = MoreScreens.ScrAddExpense, fromScreen }: Params) {
  const { expense, stock } = ovStrings;
  const withGst = useAppSelector(({ addExpense }) => Boolean(addExpense.expense_detail.expense_with_gst));
  const { form, change } = useForm<ExpenseLine>(toForm(selectedProduct));
  // Derived at each render, never stored, so the rate follows whichever entry changed last. With 1
  // at 118 including 18% GST the form keeps 118 while the line has 100.
  const line = fromForm(form, withGst);

  const rates = useLoaded(() => getHsnGstRates(), undefined, { reloadsOnFocus: true });
  // Undefined until the first load has succeeded, which is how typeCode tells codes not yet loaded
  // from a code that is unknown.
  const codes = rates.data?.hsn_codes;
  /** Typed before the codes were there, and no rate chosen since. */
  const waitingCode = useRef<string>(undefined);
  // An effect event sees the current form and codes without being a dependency, so the effect
  // below runs when the codes change and not at each keystroke.
  const takeWaiting = useEffectEvent(() => {
    // A code that is not in the list changes nothing. The ref is not emptied, so codes loaded
    // again are applied to it too, until another code is typed or a rate is chosen.
    if (codes && waitingCode.current !== undefined) change(taxOf(waitingCode.current, codes) ?? {});
  });
  useEffect(() => takeWaiting(), [codes]);
  // With the codes loaded, a known code brings its id and GST rate in the same change as the text.
  // While it is half typed taxOf gives undefined, which spreads to nothing, and the rate stays as
  // it was.
  const typeCode = (hsn_code: string) => {
    waitingCode.current = codes ? undefined : hsn_code;
    change({ hsn_code, ...taxOf(hsn_code, codes ?? []) });
  };

  // The form can still be pressed while the expense comes back, and would add its quantity once more.
  const isAdded = useRef(false);
  const add = () => {
    // Comes before the mark is set, so that a refused line can be corrected and added with another
    // press.
    const problem = findProblem(line);
    if (problem) return showFailure(problem);
    if (isAdded.current) return;
    // A ref takes effect at once, so a second press is stopped even before the next render.
    isAdded.current = true;
    // Coming from the expense means an edit, which replaces the figures of the line. From anywhere
    // else, an item that is already in the expense gets the quantity added: 2 there and 3 here
    // make 5.
    changeExpenseLines((lines) => withLine(lines, line, fromScreen === MoreScreens.ScrAddExpense));
    openRoute(toScreen, { fromScreen: MoreScreens.ScrAddProductOrService });
  };

  // The amount in the bar is that of the derived line, whose rate is without GST, so it can be
  // lower than quantity times the typed rate. The HSN code and the GST fields appear only when the
  // expense is one with GST. A failed load is reported only while there are no rates from an
  // earlier one.
  return (
    <MoleculeScreen
      title={expense.add_product_or_service}
      scrolls
      bottomBar={
        <MoleculeActionBar
          caption={expense.amount_paid}
          amount={INR(getExpenseItemAmount(line)) ?? ''}
          button={{ title: ovStrings.add, onPress: add }}
        />
      }
    >
      <ProductHead product={{ medicine_name: form.expense_item_name }} />
      <HintBand text={ovStrings.bills.fill_the_details} />
      <View style={[fieldRows.block, styles.fields]}>
        {withGst ? (
          <>
            <View style={fieldRows.row}>
              <View style={fieldRows.half}>
                <AtomTextGroupInput
                  componentTitle={stock.HSN_code}
                  inpPlaceholder={stock.HSN_code}
                  decimals={0}
                  inpValue={form.hsn_code}
                  onChangeText={typeCode}
                />
              </View>
              <View style={fieldRows.half}>
                <GstRateField
                  heading={expense.gst_rate}
                  rates={(rates.data?.hsn_gst_rates ?? []).map(({ hsn_gst_rate }) => readDecimal(hsn_gst_rate))}
                  rate={form.expense_gst_rate}
                  onSelect={(expense_gst_rate) => {
                    // The choice made by hand wins: codes that arrive later must not overwrite it.
                    waitingCode.current = undefined;
                    change({ expense_gst_rate });
                  }}
                />
              </View>
            </View>
            {rates.failure !== undefined && !rates.data ? (
              <View role="alert" style={styles.failure}>
                <AtomText text={rates.failure} theme="headline_5" customStyles={styles.message} />
                <AtomText text="Try Again" theme="link" onPress={rates.tryAgain} />
              </View>
            ) : null}
          </>
        ) : null}
        <View style={fieldRows.row}>
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle={expense.quantity}
              inpPlaceholder={expense.quantity}
              isRequired
              decimals={0}
              inpValue={form.expense_transaction_quantity}
              onChangeText={(expense_transaction_quantity) => change({ expense_transaction_quantity })}
            />
          </View>
          <View style={[fieldRows.half, styles.hint]}>
            <Info size={16} color={themeColors.gray4} />
            <AtomText text="Quantity of Product or Service used" theme="headline_5" customStyles={styles.message} />
          </View>
        </View>
        <AtomTextGroupInput
          componentTitle={expense.unit_rate}
          inpPlaceholder={expense.unit_rate}
          isRequired
          decimals={2}
          inputPrefix={RUPEE_SYMBOL}
          inpValue={form.temp_unit_rate}
          onChangeText={(temp_unit_rate) => change({ temp_unit_rate })}
          componentRHSType="dropdown"
          componentRHS={
            withGst ? (
              <FieldChoice
                choices={[...GST_CHOICES]}
                placeholder={GST_CHOICES[0]}
                chosen={GST_CHOICES[form.including_gst ? 1 : 0]}
                onChoose={(choice) => change({ including_gst: choice === GST_CHOICES[1] })}
              />
            ) : undefined
          }
        />
      </View>
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  fields: { paddingTop: 16 },
  failure: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 16 },
  message: { flex: 1 },
  hint: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
