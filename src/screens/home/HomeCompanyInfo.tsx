/*
 * Shows the stored business profile: name, address and two registration numbers, with a link to
 * the profile screen for the owner. Everything comes from the store, so a change there redraws the
 * panel. Missing address lines take no space, whereas a Row keeps its label even without a value.
 */
import { StyleSheet, View } from 'react-native';
import Pencil from 'lucide-react-native/icons/pencil';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, LINK_FONT } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { backToHere, navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { UserRole } from '@/store/business';

import { HomeSection } from './HomeSection';

/** How the business appears on its bills. */
export function HomeCompanyInfo() {
  // The profile may be absent; its fields then read as undefined and the labels still stand.
  const profile = useAppSelector((state) => state.businessProfile.business_profile);
  // The conversion lets a role id held as text pass the strict comparison below. An undefined id
  // becomes NaN, which equals no role, so the edit link stays hidden.
  const role = useAppSelector((state) => Number(state.business.business.business_user_role_id));
  const { dashboard, more } = ovStrings;
  // The two address lines have fixed places in their array, so the index is a stable key even when
  // the first is empty. backToHere runs at the press, not while drawing.
  return (
    <HomeSection title={more.editBusinessProfile.business_profile}>
      <View style={styles.panel}>
        <AtomText text={profile?.business_name} fontProperty={nameFont} />
        {[profile?.business_address_line_1, profile?.business_address_line_2].map((line, index) =>
          line ? <AtomText key={index} text={line} fontProperty={{ fontTheme: 'headline_4' }} /> : null,
        )}
        <Row label={dashboard.drug_license} value={profile?.business_drug_license_no} />
        <Row label={dashboard.gstin} value={profile?.business_gstin} />
        {role === UserRole.owner && (
          <AtomPressable
            onPress={() => navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrBusinessProfile, false, backToHere())}
            style={styles.edit}
          >
            <Pencil size={18} color={themeColors.secondary} />
            <AtomText text={dashboard.edit_profile} fontProperty={LINK_FONT} />
          </AtomPressable>
        )}
      </View>
    </HomeSection>
  );
}

/**
 * The value takes the width that the label leaves and may wrap to a second line, aligned right.
 */
const Row = ({ label, value }: { label: string; value?: string | null }) => (
  <View style={styles.row}>
    <AtomText text={label} fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } }} />
    <AtomText
      text={value}
      textAlign="right"
      numberOfLines={2}
      fontProperty={{ fontTheme: 'headline_4' }}
      customStyles={styles.value}
    />
  </View>
);

const nameFont = { customStyle: { fontFamily: themeFontFamily.semi_bold } };

/**
 * The edit link is only as wide as its content, and its minimum height of 44 gives the finger more
 * room than the icon of 18 would.
 */
const styles = StyleSheet.create({
  panel: { gap: 4, paddingHorizontal: 16 },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 16, minHeight: 28, alignItems: 'center' },
  value: { flex: 1 },
  edit: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 8, minHeight: 44 },
});
