/*
 * Draws one business as a pressable card for the list in which the user picks one. Its kind,
 * retail or distribution, selects a set of icon and colours that is used for the badge and for the
 * highlighted border. The card keeps no state: the parent says whether it is highlighted or last,
 * and learns of a press through onSelect.
 */
import { StyleSheet, View } from 'react-native';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Store from 'lucide-react-native/icons/store';
import Truck from 'lucide-react-native/icons/truck';

import type { BusinessEntry } from '@/api/session';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { textGrowth } from '@/core/textGrowth';
import { themeColors, themeFontFamily } from '@/core/theme';
import { getInitialLetters } from '@/core/values';
import { isRetailer, UserRole } from '@/store/business';

import { titleOfBusiness } from './businessName';

/**
 * onSelect gets no argument, so the parent has to bind the business to it. last only widens the
 * space below the card, from 8 to 32.
 */
type Props = { item: BusinessEntry; onSelect: () => void; isHighlighted?: boolean; last?: boolean };

/**
 * Both sets must have the same keys, because the card takes either one apart in the same way.
 * ground fills the badge, and border is used only while the card is highlighted.
 */
const retail = { Icon: Store, color: themeColors.darkPink, ground: themeColors.pinkLightBackground, border: themeColors.pink };
const distribution = { Icon: Truck, color: themeColors.blue, ground: themeColors.lightBlue, border: themeColors.blueAccent };

/**
 * Expects a number, so the card converts the role of the entry first. A value that is neither
 * owner nor admin, NaN included, is shown as employee.
 */
const roleName = (role: number) => {
  if (role === UserRole.owner) return ovStrings.business_owner;
  return role === UserRole.admin ? ovStrings.admin : ovStrings.employee;
};

export function CardChooseBusiness({ item, onSelect, isHighlighted = false, last }: Props) {
  // Whatever isRetailer does not accept is drawn as distribution; there is no third look.
  const isRetail = isRetailer(item);
  // Icon needs its capital letter, since JSX would take a lowercase name for a built-in element.
  const { Icon, color, ground, border } = isRetail ? retail : distribution;
  // Later styles win, so last comes at the end to replace the card's bottom margin. The address
  // line is left out altogether when empty, which also saves the gap it would take.
  return (
    <AtomPressable
      onPress={onSelect}
      style={[styles.card, isHighlighted ? { borderColor: border } : styles.resting, last && styles.last]}
    >
      <View aria-hidden style={styles.initials}>
        <AtomText
          text={getInitialLetters(item.business_name)}
          fontProperty={{ fontTheme: 'headline_3', customStyle: { color: themeColors.secondary } }}
        />
      </View>
      <View style={styles.texts}>
        <View style={styles.nameRow}>
          <View style={styles.name}>
            <AtomText text={titleOfBusiness(item.business_name)} theme="headline_3" />
          </View>
          <ChevronRight size={24} color={themeColors.secondary} style={styles.arrow} />
        </View>
        <View style={[styles.badge, { backgroundColor: ground }]}>
          <Icon size={16} color={color} />
          <AtomText
            text={isRetail ? ovStrings.retail : ovStrings.distribution}
            fontProperty={{ fontTheme: 'headline_5', customStyle: { color, fontFamily: themeFontFamily.medium } }}
          />
        </View>
        {item.business_address ? <AtomText text={`Address: ${item.business_address}`} theme="headline_5" /> : null}
        <View style={styles.role}>
          <AtomText
            text={ovStrings.you_are}
            fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } }}
          />
          <AtomText
            text={roleName(Number(item.business_user_role_id))}
            fontProperty={{ fontTheme: 'headline_4', customStyle: { fontFamily: themeFontFamily.medium } }}
          />
        </View>
      </View>
    </AtomPressable>
  );
}

/**
 * The border is 2 wide in both states and merely changes colour, from that of the card's own
 * ground when resting, so highlighting does not shift the content. The badge width is scaled by
 * textGrowth: a factor of 1.25 would make it 130 instead of 104. Its height is only a minimum, so
 * larger text can stretch it.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    gap: 12,
    marginTop: 4,
    marginBottom: 8,
    padding: 12,
    borderWidth: 2,
    borderRadius: 12,
    backgroundColor: themeColors.light,
  },
  resting: { borderColor: themeColors.light, boxShadow: `0 2px 8px ${themeColors.translucentPrimary}` },
  last: { marginBottom: 32 },
  initials: {
    width: 42,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  texts: { flex: 1, gap: 8 },
  nameRow: { flexDirection: 'row', gap: 8 },
  name: { flex: 1 },
  arrow: { marginRight: 3 },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    justifyContent: 'center',
    gap: 6,
    width: 104 * textGrowth,
    minHeight: 26,
    borderRadius: 6,
  },
  role: { flexDirection: 'row', gap: 4 },
});
