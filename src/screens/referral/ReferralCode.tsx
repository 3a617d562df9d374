/*
 * Shows the referral key in a dashed box with a button that copies it. Without a key, or with an
 * empty one, textWithoutKey is shown and the button is left out. onCopied runs after copyText has
 * reported success, so the owner's message does not appear for a copy that failed.
 */
import { StyleSheet, View } from 'react-native';
import Copy from 'lucide-react-native/icons/copy';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { themeColors } from '@/core/theme';
import { copyText } from '@/platform/clipboard';

type Props = { referralKey?: string; textWithoutKey?: string; onCopied: () => void };

/** The business's own key, to be copied. */
export const ReferralCode = ({ referralKey, textWithoutKey, onCopied }: Props) => (
  <View style={styles.box}>
    <AtomText text={referralKey || textWithoutKey} theme="headline_3" customStyles={styles.key} />
    {referralKey ? (
      <AtomPressable onPress={() => void copyText(referralKey).then((isCopied) => isCopied && onCopied())} style={styles.copy}>
        <Copy size={18} color={themeColors.secondary} />
        <AtomText text="Copy Referral Code" fontProperty={ROW_FONT} customStyles={styles.link} />
      </AtomPressable>
    ) : null}
  </View>
);

/**
 * Wrapping moves the button below a key that leaves too little room beside it, and minHeight lets
 * the box grow with it.
 */
const styles = StyleSheet.create({
  box: {
    minHeight: 56,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'space-between',
    columnGap: 16,
    marginHorizontal: 16,
    paddingHorizontal: 16,
    paddingVertical: 5,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: themeColors.secondary,
    borderRadius: 8,
  },
  key: { flexShrink: 1 },
  copy: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  link: { color: themeColors.secondary },
});
