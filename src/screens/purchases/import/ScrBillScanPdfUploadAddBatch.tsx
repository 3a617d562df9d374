import { startTransition, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';
import { readAmount } from '@/core/values';
import { PurchaseScreens } from '@/navigation/routes';
import { noteClosing } from '@/platform/doubleTap';
import { useBatchLists, usualChoices, type Choices } from '@/screens/catalogue';

import { CheckedProduct, type CheckedForm } from './CheckedProduct';
import { ProgressBar } from './ImportHead';
import type { CheckedLine } from './importRow';
import type { BatchCheck } from './useBatchCheck';

type Props = {
  /** In the order of the bill. */
  check: BatchCheck;
  onLastElementReached: (products: CheckedLine[]) => void;
};

/** The user's choices stay from one product to the next, but a bill prints its discounts in percent. */
const choicesFor = (row: CheckedLine, choices: Choices): Choices =>
  readAmount(row.purchase_transaction_item_discount) ? { ...choices, discountKind: usualChoices.discountKind } : choices;

/** Shows the products of a bill one by one, to be checked and completed. */
export function ScrBillScanPdfUploadAddBatch({ check, onLastElementReached }: Props) {
  const { checked, choices } = check;
  const lists = useBatchLists(PurchaseScreens.ScrAddPurchase);
  const count = checked.length;
  // Whoever comes back from the mapping goes on where something is left to be checked.
  const [index, setIndex] = useState(() => {
    const next = checked.findIndex(({ form }) => !form);
    return next < 0 ? count - 1 : next;
  });
  const sections = { location: useState(false), scheme: useState(false) };
  const isLast = index === count - 1;
  const current = checked.at(index);
  if (!current) return null;

  const { product, form: before } = current;
  const opened = current.choices ?? choicesFor(product, choices);
  const goTo = (next: number) => {
    // The buttons stay where they are: a second tap would accept a product that nobody has seen.
    noteClosing(false);
    startTransition(() => setIndex(next));
  };
  const accept = (form: CheckedForm, typedBy: Choices, accepted: CheckedLine) => {
    startTransition(() => {
      check.change(index, { product: accepted, form, choices: typedBy });
      // The unit of a printed discount is not the user's choice for the products after it.
      const { discountKind } = typedBy.discountKind === opened.discountKind ? choices : typedBy;
      check.setChoices({ ...typedBy, discountKind });
    });
    if (isLast) {
      onLastElementReached(checked.map((old, place) => (place === index ? accepted : old.product)));
    } else {
      goTo(index + 1);
    }
  };

  return (
    <View style={styles.step}>
      <View style={styles.head}>
        <View style={styles.line}>
          <AtomText role="heading" text="Verify Batch Detail" fontProperty={{ fontTheme: 'headline_3' }} />
          <AtomText text={`Product ${index + 1} of ${count}`} fontProperty={counter} />
        </View>
        <ProgressBar name="Verify Batch Detail" percent={(100 / count) * (index + 1)} />
      </View>
      <CheckedProduct
        key={index}
        product={product}
        form={before ?? product}
        choices={opened}
        lists={lists}
        sections={sections}
        isFirst={index === 0}
        isLast={isLast}
        onAccept={accept}
        onPrevious={(typedBy) => {
          // What was typed is dropped, but the next visit must read the bill's figures as this one did.
          if (!before) check.change(index, { choices: typedBy });
          goTo(index - 1);
        }}
      />
    </View>
  );
}

const counter = { fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } } as const;

const styles = StyleSheet.create({
  step: { flex: 1 },
  head: { gap: 8, paddingHorizontal: 16, paddingVertical: 12 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 16 },
});
