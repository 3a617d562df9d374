import { AtomText } from '@/components/AtomText';
import { themeColors, themeFontFamily } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';

/** An underlined name of a legal text, which it opens. */
export const LegalLink = ({ text, route }: { text: string; route: string }) => (
  <AtomText
    text={text}
    underline
    fontProperty={{ fontTheme: 'headline_5', customStyle: { color: themeColors.dark, fontFamily: themeFontFamily.medium } }}
    onPress={() => openRoute(route)}
  />
);
