import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';

import { themeColors } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomText, type FontProperty } from './AtomText';

type Props = {
  label?: string;
  isExpanded?: boolean;
  onExpand?: () => void;
  isActionTextVisible?: boolean;
  actionText?: string;
  valueText?: string | number;
  rhsTextStyle?: FontProperty;
  removeChevron?: boolean;
  /** In place of the chevron, in a row among sections that opens a drawer or a screen. */
  mark?: ReactNode;
};

const black: FontProperty = { fontTheme: 'headline_3', customStyle: { color: themeColors.black } };
const link: FontProperty = { fontTheme: 'headline_3', customStyle: { color: themeColors.secondary } };

/** The row that opens and closes a section. Its owner draws the section's content under it. */
export function MoleculeAccordion(props: Props) {
  const { label, isExpanded, onExpand, isActionTextVisible } = props;
  const Chevron = isExpanded ? ChevronUp : ChevronDown;
  const hasChevron = !props.removeChevron && !props.mark;
  const content = (
    <>
      <AtomText text={label} numberOfLines={2} fontProperty={black} customStyles={styles.label} />
      <View style={styles.right}>
        {isActionTextVisible ? (
          <AtomText text={props.actionText} fontProperty={link} />
        ) : (
          <AtomText text={props.valueText} ellipsis fontProperty={props.rhsTextStyle ?? link} customStyles={styles.label} />
        )}
        {hasChevron ? <Chevron size={24} color={themeColors.black} /> : props.mark}
      </View>
    </>
  );
  const style = [styles.row, isExpanded ? styles.open : styles.closed];
  // A row that only tells a figure is no control.
  if (!onExpand) return <View style={style}>{content}</View>;
  return (
    <AtomPressable aria-expanded={props.mark ? undefined : Boolean(isExpanded)} onPress={onExpand} style={style}>
      {content}
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    paddingHorizontal: 16,
    backgroundColor: themeColors.gray,
  },
  closed: { marginBottom: 4 },
  // Lifted over the content that follows it directly.
  open: { zIndex: 1, boxShadow: `0 4px 16px ${themeColors.primaryAccent}` },
  label: { flexShrink: 1 },
  // The label gives way first: the value is often an amount.
  right: { maxWidth: '65%', flexDirection: 'row', alignItems: 'center', gap: 8 },
});
