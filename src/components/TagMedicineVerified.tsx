import { StyleSheet, View } from 'react-native';
import BadgeCheck from 'lucide-react-native/icons/badge-check';

import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomText, marginsOf, type Margins } from './AtomText';

type Props = Margins & {
  isVerified?: boolean | null;
  showText?: boolean;
  color?: string;
};

/** Marks what the catalogue has checked: a product, a company, a distributor. */
export function TagMedicineVerified(props: Props) {
  const { isVerified, showText = true, color = themeColors.blueAccent } = props;
  if (!isVerified) return null;
  return (
    <View style={[styles.tag, marginsOf(props)]}>
      <BadgeCheck size={20} color={color} {...(showText ? null : { role: 'img', 'aria-label': 'Verified' })} />
      {showText && (
        <AtomText
          text={ovStrings.verified_merchant}
          fontProperty={{
            fontTheme: 'headline_5',
            customStyle: { color: themeColors.blueAccent, fontFamily: themeFontFamily.semi_bold },
          }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  tag: { flexDirection: 'row', alignItems: 'center', gap: 4 },
});
