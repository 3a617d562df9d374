import { themeColors } from '@/core/theme';

/** Before the batch is known a price that is typed would be lost. The field waits without turning grey for a moment. */
export const pendingPrice = ({ isPriced }: { isPriced: boolean }) =>
  isPriced ? null : { isDisabled: true, inpValue: '', inputBackgroundColor: themeColors.light };
