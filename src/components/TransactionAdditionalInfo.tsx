/*
 * Draws a titled block that lists whichever optional details have been filled in, beside an icon
 * and above a dividing line. The raw entries pass through `isSet` once, and the filtered list then
 * decides both what is listed and whether the action reads "Edit" with a pencil or "Add" with a
 * plus. The block holds no state: presses go straight to the caller's handlers, and new details
 * arrive as props.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import FileText from 'lucide-react-native/icons/file-text';
import Pencil from 'lucide-react-native/icons/pencil';
import Plus from 'lucide-react-native/icons/plus';

import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomText, type FontProperty } from './AtomText';

type Detail = string | { label?: string; value?: string | number | null } | null | undefined;

type Props = {
  infoTitle?: string;
  addedInformation?: Detail[];
  leftIcon?: ReactNode;
  /**
   * Takes away the "Add" or "Edit" action alone; the title still answers a press.
   */
  isDisabled?: boolean;
  /**
   * Without it the action does the same as a press on the title.
   */
  onEdit?: () => void;
  onPressTitleRow: () => void;
};

const link: FontProperty = { fontTheme: 'headline_3', customStyle: { color: themeColors.secondary } };
const muted: FontProperty = { fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } };
const mutedBold: FontProperty = {
  fontTheme: 'headline_4',
  customStyle: { color: themeColors.gray4, fontFamily: themeFontFamily.semi_bold },
};

/**
 * A pair needs both its label and its value, so { label: "Limit", value: 0 } is dropped, while the
 * text "0" as a value stays. `typeof null` is "object" too, which is why the first branch reads
 * `detail?.label`; a plain string counts unless it is empty.
 */
const isSet = (detail: Detail) => (typeof detail === 'object' ? Boolean(detail?.label && detail.value) : Boolean(detail));

/** A group of optional details of a party form, with the way to add or edit them. */
export function TransactionAdditionalInfo(props: Props) {
  const { infoTitle, addedInformation, leftIcon, isDisabled, onEdit, onPressTitleRow } = props;
  // Anything but an array counts as no details. The filter removes null without narrowing the
  // type, so the `!` on `detail` further down relies on it: drop the filter and a null entry would
  // throw there.
  const details = Array.isArray(addedInformation) ? addedInformation.filter(isSet) : [];
  const ActionIcon = details.length > 0 ? Pencil : Plus;
  return (
    <View style={styles.block}>
      {leftIcon ?? <FileText size={24} color={themeColors.dark} />}
      <View style={styles.rest}>
        <View style={styles.titleRow}>
          <AtomPressable onPress={onPressTitleRow} style={styles.title}>
            <AtomText text={infoTitle} theme="headline_3" />
          </AtomPressable>
          {!isDisabled && (
            <AtomPressable onPress={onEdit ?? onPressTitleRow} style={styles.action}>
              <ActionIcon size={16} color={themeColors.secondary} />
              <AtomText text={details.length > 0 ? 'Edit' : 'Add'} fontProperty={link} />
            </AtomPressable>
          )}
        </View>
        {details.map((detail, index) =>
          typeof detail === 'object' ? (
            <View key={index} style={styles.pair}>
              <AtomText text={detail!.label} fontProperty={muted} />
              <AtomText
                text={detail!.value}
                textAlign="right"
                numberOfLines={2}
                fontProperty={mutedBold}
                customStyles={styles.value}
              />
            </View>
          ) : (
            <AtomText key={index} text={detail} fontProperty={mutedBold} />
          ),
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { flexDirection: 'row', gap: 16, marginTop: 16, marginHorizontal: 16 },
  rest: { flex: 1, gap: 8, paddingBottom: 16, borderBottomWidth: 1, borderBottomColor: themeColors.gray5 },
  titleRow: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1, paddingRight: 8 },
  action: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  pair: { flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
  value: { flexShrink: 1 },
});
