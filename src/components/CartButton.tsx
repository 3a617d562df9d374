import CircleCheck from 'lucide-react-native/icons/circle-check';

import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { AtomButton, type AtomButtonProps } from './AtomButton';

type Props = Pick<AtomButtonProps, 'isLoading' | 'onPress' | 'state' | 'iconName' | 'fontProperty'> & { isInCart?: boolean };

/** Notes a product for the next order; `useOrderCart` does it. Once there, a press only says so. */
export const CartButton = ({ isInCart, state = 'outline', iconName, ...button }: Props) => (
  <AtomButton
    {...button}
    state={isInCart ? 'outline' : state}
    title={isInCart ? 'Cart' : ovStrings.stock.add_to_cart}
    iconName={isInCart ? <CircleCheck size={20} color={themeColors.green} /> : iconName}
    customStyle={isInCart && { backgroundColor: themeColors.gray2, borderColor: themeColors.gray2 }}
  />
);
