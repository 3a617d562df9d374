import CircleCheck from 'lucide-react-native/icons/circle-check';

import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { AtomButton, type AtomButtonProps } from './AtomButton';

type Props = Pick<AtomButtonProps, 'isLoading' | 'onPress' | 'state' | 'iconName' | 'fontProperty'> & {
  isInCart?: boolean;
  /** The product's name, where others stand around it. */
  of?: string;
};

/** Notes a product for the next order; `useOrderCart` does it. Once there, a press only says so. */
export function CartButton({ isInCart, of, state = 'outline', iconName, ...button }: Props) {
  const title = isInCart ? 'Cart' : ovStrings.stock.add_to_cart;
  return (
    <AtomButton
      {...button}
      aria-label={of && `${title} ${of}`}
      state={isInCart ? 'outline' : state}
      title={title}
      iconName={isInCart ? <CircleCheck size={20} color={themeColors.green} /> : iconName}
      customStyle={isInCart && { backgroundColor: themeColors.gray2, borderColor: themeColors.gray2 }}
    />
  );
}
