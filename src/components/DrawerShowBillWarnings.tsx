/*
 * Lists warnings in a drawer and lets the user go back to check or, where the caller allows it, go
 * on all the same. The presence of onContinue decides the footer: with it, checking is the
 * outlined answer on the left; without it, checking is the single filled one. Neither answer
 * closes the drawer here, so the callbacks must see to that.
 */
import { StyleSheet, View } from 'react-native';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';

import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { AtomText } from './AtomText';
import { DrawerAnswers } from './DrawerAnswers';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';
import { questionDrawer } from './MoleculeConfirmationDrawer';

type Props = DrawerProps & {
  warnings?: string[];
  /** Back to the form; nothing is sent. */
  onCheck: () => void;
  /** Not given where there is no way on. */
  onContinue?: () => void;
};

/** What speaks against a deed. What the back end doubts, `fetchAPI` shows by itself. */
export function DrawerShowBillWarnings({ warnings = [], onCheck, onContinue, ...drawer }: Props) {
  // Shared by both footers, so the way back reads and acts the same in each.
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
      {warnings.map((text, index) => (
        <View key={index} style={styles.row}>
          <TriangleAlert size={24} color={themeColors.orange} />
          <AtomText text={text} customStyles={styles.text} />
        </View>
      ))}
    </MoleculeBottomDrawer>
  );
}

/**
 * The text takes the rest of the row and wraps beside the icon.
 */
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
