import { StyleSheet, View } from 'react-native';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';

import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { AtomText } from './AtomText';
import { DrawerAnswers } from './DrawerAnswers';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';
import { questionDrawer } from './MoleculeConfirmationDrawer';

export type BillWarning = { title: string };

/** The rows of a reply with status 501: the back end has done nothing yet, and these are its reasons. */
export const toBillWarnings = (warnings: { warning: string }[] = []): BillWarning[] =>
  warnings.map(({ warning }) => ({ title: warning }));

type Props = DrawerProps & {
  warnings?: BillWarning[];
  /** Back to the form; nothing is sent. */
  onCheck: () => void;
  /** Its owner sends the refused request again, with `overwrite_warning` true. Not given where the back end would not have it. */
  onContinue?: () => void;
};

/** What the back end doubts in something to be saved or deleted. */
export function DrawerShowBillWarnings({ warnings = [], onCheck, onContinue, ...drawer }: Props) {
  const check = { title: ovStrings.bills.let_me_check, onPress: onCheck };
  return (
    <MoleculeBottomDrawer
      {...questionDrawer}
      {...drawer}
      footer={
        onContinue ? (
          <DrawerAnswers left={check} right={{ title: ovStrings.btn_continue, onPress: onContinue }} />
        ) : (
          <DrawerAnswers right={check} />
        )
      }
    >
      {warnings.map(({ title }, index) => (
        <View key={index} style={styles.row}>
          <TriangleAlert size={24} color={themeColors.orange} />
          <AtomText text={title} customStyles={styles.text} />
        </View>
      ))}
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: 14,
    marginHorizontal: 16,
    paddingVertical: 16,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray5,
  },
  text: { flex: 1 },
});
