import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { RUPEE_SYMBOL, type Amount } from '@/core/values';

/** Rupees from which a calculator starts. */
export const GivenAmount = ({ title, amount }: { title: string; amount: Amount }) => (
  <AtomTextGroupInput componentTitle={title} inpPlaceholder={title} inputPrefix={RUPEE_SYMBOL} isDisabled inpValue={amount} />
);

type PercentageProps = { title: string; placeholder?: string; percent: Amount; onType: (text: string) => void };

/** One of the percentages of which any gives all others. */
export const Percentage = ({ title, placeholder = title, percent, onType }: PercentageProps) => (
  <AtomTextGroupInput
    componentTitle={title}
    inpPlaceholder={placeholder}
    isRequired
    inputSuffix="%"
    isSigned
    inpValue={percent}
    onChangeText={onType}
  />
);
