/*
 * Draws two small parts from the same stock figures: a line of totals, and a prompt that appears
 * when too many items have no category. Both take a value that may be missing or partial and draw
 * nothing until it is there. Neither keeps state, so they change only with what the caller passes
 * in; a press on the prompt leads to the category screen of the stock stack.
 */
import { StyleSheet, View } from 'react-native';
import ArrowRight from 'lucide-react-native/icons/arrow-right';

import type { StockValue } from '@/api/stock';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { HEADER_GROWTH } from '@/core/textGrowth';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR, numberWithCommas } from '@/core/values';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { RootStack, StockScreens } from '@/navigation/routes';

type Props = { value?: Partial<StockValue> };

/** In the header: how many items there are, and what they have cost, if the user may know. */
export const StockSummary = ({ value }: Props) => {
  // A stock worth nothing is not what is known until it has come.
  if (!value) return null;
  // Only undefined hides the cost and the bar before it. An amount of 0 is a known cost and is
  // shown.
  const hasCost = value.purchase_amount !== undefined;
  return (
    <View style={styles.summary}>
      <AtomText
        text={`${numberWithCommas(value.total_stocks || 0)} ${ovStrings.stock.items}${hasCost ? ' | ' : ''}`}
        maxGrowth={HEADER_GROWTH}
        fontProperty={countFont}
      />
      {hasCost && <AtomText text={INR(value.purchase_amount)} maxGrowth={HEADER_GROWTH} fontProperty={ROW_FONT} />}
    </View>
  );
};

/**
 * The highest count that is still tolerated: 3 items show no prompt, 4 do.
 */
const FEW = 3;

/** Leads to the categories as soon as more than a few items lack one. */
export function CategoryPrompt({ value }: Props) {
  // Missing figures count as 0, which is below the limit, so the prompt does not flash up while
  // they load.
  const count = value?.total_stocks_wo_category ?? 0;
  if (count <= FEW) return null;
  return (
    <AtomPressable
      onPress={() => navigateToStackThenPage(RootStack.StockStack, StockScreens.ScrManageCategories)}
      style={styles.prompt}
    >
      <View style={styles.text}>
        <AtomText text="No Category for " fontProperty={{ fontTheme: 'headline_4' }} />
        <AtomText text={`${count} Items`} underline fontProperty={ROW_FONT} />
      </View>
      <AtomText text="Allocate" theme="link" fontProperty={ROW_FONT} />
      <ArrowRight size={20} color={themeColors.secondary} />
    </AtomPressable>
  );
}

const countFont = { fontTheme: 'headline_4', customStyle: { fontFamily: themeFontFamily.regular } } as const;

const styles = StyleSheet.create({
  summary: { flexDirection: 'row', alignItems: 'center' },
  prompt: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    backgroundColor: themeColors.yellowLight,
  },
  text: { flex: 1, flexDirection: 'row', flexWrap: 'wrap' },
});
