/*
 * Lets the user check one product of a scanned bill and correct it before it joins the purchase.
 * The form as typed lives in the batch hook, which starts from the form and choices in the props;
 * the margin, the amount and the accepted line are worked out from it at each render or press.
 * Accepting validates first, then converts, then hands the result to the owner, who decides what
 * comes next. A short loader stands in for the fields after mounting, and the footer stays visible
 * meanwhile.
 */
import { startTransition, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { AtomLoader } from '@/components/AtomLoader';
import { AtomText, type FontProperty } from '@/components/AtomText';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { fieldRows } from '@/components/inputs/fieldRows';
import { ProductHead } from '@/components/ProductHead';
import { useFieldOrder } from '@/core/hooks/useFieldOrder';
import { useKeyboardShown } from '@/core/hooks/useKeyboardShown';
import { showFailure } from '@/core/messages';
import { themeColors } from '@/core/theme';
import { readAmount } from '@/core/values';
import { PurchaseScreens } from '@/navigation/routes';
import {
  amountText,
  batchFields,
  convertForSaving,
  LocationField,
  NumberFields,
  PricedFields,
  profitMargin,
  purchaseRateOf,
  RateCalculator,
  useBatchFields,
  useSchemeRow,
  type BatchForm,
  type BatchLists,
  type Choices,
} from '@/screens/catalogue';
import { Mode } from '@/store/modes';

import type { CheckedLine } from './importRow';
import { validateBillScanAddBatch } from './validateBillScanAddBatch';

/**
 * The fields as the user types them, joined with those of the imported line, so that nothing of
 * the line is lost between typing and saving.
 */
export type CheckedForm = BatchForm & CheckedLine;

/**
 * The value and setter of a `useState` held by the owner, which is how a section can outlive this
 * component.
 */
type Section = [isOpen: boolean, setIsOpen: (isOpen: boolean) => void];

type Props = {
  /**
   * Used for the heading alone; the fields start from `form`.
   */
  product: CheckedLine;
  form: CheckedForm;
  /**
   * The GST choice and the kind of discount to start with. They are handed back on both ways out,
   * so the owner can carry them to another product.
   */
  choices: Choices;
  lists: BatchLists;
  /** Open ones stay open from one product to the next. */
  sections: { location: Section; scheme: Section };
  isFirst: boolean;
  /**
   * Changes the title of the right answer and drops the left one.
   */
  isLast: boolean;
  /** With the form as typed, and the product as the purchase takes it: rates without GST, the discount in percent. */
  onAccept: (form: CheckedForm, choices: Choices, accepted: CheckedLine) => void;
  /**
   * Receives the choices alone, without the typed form.
   */
  onPrevious: (choices: Choices) => void;
};

/** Long enough to see that another product has come. */
const SWITCHING = 100;

export function CheckedProduct(props: Props) {
  const { product, lists, sections, isLast } = props;
  // True at each mount and set to false once. A new product shows the loader again when the owner
  // mounts this component afresh, for example under another `key`; new props alone do not bring it
  // back.
  const [isSwitching, setIsSwitching] = useState(true);
  useEffect(() => {
    // As a transition, the costly first drawing of the fields can be interrupted and does not hold
    // up more urgent updates.
    const timer = setTimeout(() => startTransition(() => setIsSwitching(false)), SWITCHING);
    // Stops the timer when the product is left before the 100 ms are over.
    return () => clearTimeout(timer);
  }, []);

  const batch = useBatchFields(
    {
      batch_data: props.form,
      baseScreen: PurchaseScreens.ScrAddPurchase,
      primaryMode: Mode.add,
      secondaryMode: Mode.edit,
    },
    lists,
    props.choices,
  );
  const { context, batch_id } = batch;
  // The hook keeps `batch_id` beside its form; the two are joined here so that validation and
  // saving see one whole form.
  const form: CheckedForm = { ...batch.form, batch_id };

  const [isSchemeOpen, setIsSchemeOpen] = sections.scheme;
  const [isLocationOpen, setIsLocationOpen] = sections.location;
  const { toggleScheme, scroll } = useSchemeRow(isSchemeOpen, setIsSchemeOpen);
  // The order of the fields depends on the open scheme row, so it is worked out anew when that row
  // opens or closes.
  const { inOrder } = useFieldOrder(batchFields(context, isSchemeOpen));
  const [isCalculating, setIsCalculating] = useState(false);
  const isKeyboardShown = useKeyboardShown();

  // Taken from the hook's context and not from the props, since the user may have changed them on
  // this product.
  const choices: Choices = { gstChoice: context.gstChoice, discountKind: context.discountKind };
  const accept = () => {
    // The footer can be pressed while the loader shows. Without this line a second quick tap on
    // "Next" would accept a product whose fields have not yet appeared.
    if (isSwitching) return;
    // A pack that reads as 0 becomes undefined, so validation and saving meet a missing value and
    // not a zero. The owner still gets `form` with the text as entered.
    const typed: CheckedForm = { ...form, batch_primary_pack: readAmount(form.batch_primary_pack) || undefined };
    const { is_valid, message = '' } = validateBillScanAddBatch(
      typed,
      { fromScreen: PurchaseScreens.ScrAddPurchase },
      lists.saleSettings,
    );
    if (!is_valid) return showFailure(message);
    // A bill names the code alone; the batch form would later ask for it again.
    const known = lists.hsnCodes.find(({ hsn_code }) => hsn_code === form.hsn_code);
    // `hsn_code_id` comes after the spread so that it wins over the converted one. A code that is
    // not in the list keeps whatever id the form had.
    props.onAccept(form, choices, {
      ...convertForSaving(typed, context),
      hsn_code_id: known?.hsn_code_id ?? form.hsn_code_id,
    });
  };

  // A margin of 0 shows as "-". A negative one, say -5, shows as "-5%" in red and turns the whole
  // summary to the colours of a loss.
  const margin = profitMargin(form, context);
  // The summary gives up its place while the keyboard is open. The rate calculator needs a
  // purchase rate or a net rate to start from, otherwise a message says so. For the left answer
  // `isLast` is asked before `isFirst`: a single product, which is both, shows no "Previous",
  // while the first of several shows it disabled.
  return (
    <>
      <ProductHead product={product} />
      {isSwitching ? (
        <View style={styles.switching}>
          <AtomLoader notFullScreen size="large" />
        </View>
      ) : (
        <ScrollView {...scroll} style={styles.form} keyboardShouldPersistTaps="handled">
          <LocationField batch={batch} isOpen={isLocationOpen} onOpen={() => setIsLocationOpen(!isLocationOpen)} />
          <View style={[fieldRows.block, !isLocationOpen && fieldRows.first]}>
            <NumberFields batch={batch} inOrder={inOrder} />
          </View>
          <PricedFields
            batch={batch}
            inOrder={inOrder}
            onCalculate={() =>
              purchaseRateOf(form, context) || form.batch_net_purchase_rate
                ? setIsCalculating(true)
                : showFailure('Please fill purchase rate first')
            }
            isSchemeOpen={isSchemeOpen}
            onOpenScheme={toggleScheme}
          />
        </ScrollView>
      )}
      {!isKeyboardShown && (
        <View style={[styles.summary, margin < 0 && styles.loss]}>
          <Figure label="Your Margin: " value={margin ? `${margin}%` : '-'} color={margin < 0 ? themeColors.red : undefined} />
          <Figure label="Amount: " value={amountText(form, context)} />
        </View>
      )}
      <View style={styles.answers}>
        <DrawerAnswers
          left={
            isLast
              ? undefined
              : {
                  title: 'Previous',
                  ...(props.isFirst ? { state: 'disabled' } : { onPress: () => props.onPrevious(choices) }),
                }
          }
          right={{ title: isLast ? 'Add To Purchase List' : 'Next', onPress: accept }}
        />
      </View>
      {isCalculating && <RateCalculator batch={batch} onClose={() => setIsCalculating(false)} />}
    </>
  );
}

const Figure = ({ label, value, color }: { label: string; value: string; color?: string }) => (
  <AtomText text={label + value} fontProperty={summaryFont} customStyles={color ? { color } : null} />
);

const summaryFont: FontProperty = { fontTheme: 'headline_4' };

/**
 * `summary` may wrap, so a long margin and amount go on two rows instead of being squeezed into
 * one.
 */
const styles = StyleSheet.create({
  form: { flex: 1 },
  switching: { flex: 1, alignItems: 'center', paddingTop: 64 },
  summary: {
    minHeight: 36,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 16,
    paddingHorizontal: 16,
    paddingVertical: 6,
    borderTopWidth: 1,
    borderTopColor: themeColors.greenLightBorderSecondary,
    backgroundColor: themeColors.greenLightBackground,
  },
  loss: { borderTopColor: themeColors.redBorderPrimary, backgroundColor: themeColors.pinkLightBg },
  answers: { marginVertical: -8, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
});
