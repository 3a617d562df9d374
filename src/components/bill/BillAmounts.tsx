import { useState, type ReactNode } from 'react';
import Plus from 'lucide-react-native/icons/plus';

import { RowArrow } from '@/components/art/RowArrow';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR, readAmount, type Amount } from '@/core/values';

type Props = {
  /** What the bill comes to: its label and the amount as it is shown. */
  label: string;
  amount?: string;
  /** Nothing is charged yet. */
  isEmpty?: boolean;
  /** How it comes to that, for the opened section. */
  totals: ReactNode;
  /** Between the totals and the rows that change them. */
  children?: ReactNode;
  /** The party's returned goods that are set off. None on a bill that is only looked at, nor without returns. */
  returns?: { label: string; amount: Amount; onPress: () => void } | false;
  /** None on a bill that is only looked at. */
  charge?: { amount: Amount; onPress: () => void } | false;
};

export const billAmountFont = (color: string = themeColors.black) => ({
  fontTheme: 'headline_3' as const,
  customStyle: { color, fontFamily: themeFontFamily.semi_bold },
});

const link = themeColors.secondary;

/** The sections of a bill that stand below its lines and its discount. */
export function BillAmounts({ label, amount, isEmpty, totals, children, returns, charge }: Props) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <MoleculeAccordion
        label={label}
        valueText={amount}
        isActionTextVisible={isEmpty}
        actionText={ovStrings.add}
        rhsTextStyle={billAmountFont()}
        isExpanded={isOpen}
        onExpand={() => setIsOpen(!isOpen)}
      />
      {isOpen && totals}
      {children}
      {returns && (
        <MoleculeAccordion
          label={returns.label}
          valueText={readAmount(returns.amount) ? INR(returns.amount) : ovStrings.adjust}
          mark={<RowArrow color={link} />}
          onExpand={returns.onPress}
        />
      )}
      {charge && (
        <MoleculeAccordion
          label={ovStrings.bills.custom_charge}
          valueText={readAmount(charge.amount) ? INR(charge.amount) : ovStrings.add}
          mark={<Plus size={20} color={link} />}
          onExpand={charge.onPress}
        />
      )}
    </>
  );
}
