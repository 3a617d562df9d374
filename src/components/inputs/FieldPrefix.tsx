import { AtomText } from '@/components/AtomText';
import { themeColors, themeFontFamily, themeFontSizes } from '@/core/theme';

type Props = { text?: string; color?: string; inset: number };

export function FieldPrefix({ text, color = themeColors.black, inset }: Props) {
  return (
    <AtomText
      text={text}
      marginLeft={inset}
      fontProperty={{ customStyle: { color, fontFamily: themeFontFamily.medium, fontSize: themeFontSizes.medium } }}
    />
  );
}
