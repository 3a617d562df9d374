import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { DrawerAnswers } from '@/components/DrawerAnswers';
import { HintBand } from '@/components/HintBand';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { themeColors } from '@/core/theme';
import { Mode } from '@/store/modes';

type Props = {
  title: string;
  mode: Mode;
  onEdit: () => void;
  onBackPress: () => void;
  /** Shown once there is something to save. */
  save?: { title: string; isLoading: boolean; onPress: () => void };
  children: ReactNode;
};

/** The frame of both account forms. A shown account can have its opening balance corrected, or be edited whole. */
export const AccountFormScreen = ({ title, mode, save, onEdit, children, ...screen }: Props) => (
  <MoleculeScreen
    {...screen}
    title={title}
    helpSection={false}
    scrolls
    bottomButton={save}
    bottomBar={
      save && mode === Mode.view ? (
        <View style={styles.bar}>
          <DrawerAnswers left={{ title: 'Edit', onPress: onEdit }} right={save} />
        </View>
      ) : undefined
    }
  >
    <HintBand text="Please fill the information below to Add" />
    <View style={styles.fields}>{children}</View>
  </MoleculeScreen>
);

const styles = StyleSheet.create({
  fields: { padding: 16 },
  bar: { borderTopWidth: 1, borderTopColor: themeColors.gray2 },
});
