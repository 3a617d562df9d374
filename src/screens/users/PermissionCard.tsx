/*
 * Shows one group of permissions as a card with a head that folds it and, while it is open, a
 * checkbox for each permission. The card holds no state: whether it is open and what is ticked
 * come with the group, and presses go back through onFold and onToggle. The parent has to hand
 * down a changed group before anything moves on the screen.
 */
import { StyleSheet, View } from 'react-native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';

import { AtomCheckbox } from '@/components/AtomCheckbox';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { themeColors, themeFontFamily } from '@/core/theme';
import { toTitleCase } from '@/core/values';
import type { Permission } from '@/store/userPermissions';

import type { ShownGroup } from './permissionGroups';

/**
 * onToggle gets the permission as it was drawn, before the change.
 */
type Props = { group: ShownGroup; onFold: () => void; onToggle: (permission: Permission) => void };

/** A group of permissions. A press anywhere beside its boxes folds it. */
export function PermissionCard({ group, onFold, onToggle }: Props) {
  // The arrow shows what a press will do: up closes an open card, down opens a folded one.
  const Arrow = group.isOpen ? ChevronUp : ChevronDown;
  const title = toTitleCase(group.permission_group_alias);
  // The body takes presses but is kept from assistive technology and keyboard focus. As an
  // accessible control it would swallow the checkboxes inside it. Folding stays reachable through
  // the head, which also tells whether the card is expanded.
  return (
    <View role="group" aria-label={title} style={styles.card}>
      <AtomPressable aria-expanded={Boolean(group.isOpen)} onPress={onFold} style={styles.head}>
        <AtomText text={title} theme="headline_3" customStyles={styles.title} />
        <Arrow size={24} color={themeColors.dark} />
      </AtomPressable>
      {group.isOpen && (
        <AtomPressable role="none" accessible={false} focusable={false} isPlain onPress={onFold} style={styles.body}>
          {group.permissions.map((permission) => (
            <View key={permission.permission_mapping} style={styles.permission}>
              <AtomCheckbox
                aria-label={permission.permission_mapping_alias}
                isChecked={permission.is_permitted}
                isDisabled={permission.is_permission_locked}
                checkBoxCustomStyles={styles.box}
                onPress={() => onToggle(permission)}
              />
              <AtomText
                text={permission.permission_mapping_alias}
                fontProperty={permission.is_permitted ? tickedFont : labelFont}
                customStyles={styles.label}
              />
            </View>
          ))}
        </AtomPressable>
      )}
    </View>
  );
}

/**
 * Both fonts are made once outside the component, so a new render does not create new objects for
 * each label.
 */
const labelFont = { fontTheme: 'headline_4' as const };
/**
 * Spreads labelFont, so a ticked label differs only in its heavier font family and keeps the same
 * text theme.
 */
const tickedFont = { ...labelFont, customStyle: { fontFamily: themeFontFamily.medium } };

/**
 * A permission is at most as wide as the card and its label can shrink, so a long label wraps
 * beside its box instead of running out of the card. Short ones share a line.
 */
const styles = StyleSheet.create({
  card: { borderWidth: 1, borderColor: themeColors.gray2, borderRadius: 12, overflow: 'hidden' },
  head: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 16,
    backgroundColor: themeColors.gray7,
  },
  title: { flex: 1 },
  body: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 24, paddingHorizontal: 16, paddingVertical: 8 },
  permission: { maxWidth: '100%', minHeight: 44, flexDirection: 'row', alignItems: 'center' },
  box: { marginTop: 0, marginRight: 12 },
  label: { flexShrink: 1 },
});
