import { render, screen } from '@testing-library/react-native';

import { themeColors } from '@/core/theme';

import { BalanceBar } from './BalanceBar';

test.each([
  ['more money is green', 60, 100, themeColors.greenDarkAccent],
  ['less is red', 100, 60, themeColors.red],
])('%s', async (_, opening, closing, color) => {
  await render(<BalanceBar opening={opening} closing={closing} />);
  expect(screen.getByText('₹40.00')).toHaveStyle({ color });
});
