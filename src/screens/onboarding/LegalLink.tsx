import { AtomText } from '@/components/AtomText';
import { themeColors, themeFontFamily } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import type { RouteName } from '@/navigation/stackRoutes';

/** An underlined name of a legal text, which it opens. */
export const LegalLink = ({ text, route }: { text: string; route: RouteName }) => (
  <AtomText
    text={text}
    underline
    fontProperty={{ fontTheme: 'headline_5', customStyle: { color: themeColors.dark, fontFamily: themeFontFamily.medium } }}
    onPress={() => openRoute(route)}
  />
);
