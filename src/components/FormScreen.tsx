import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { MoleculeScreen } from './MoleculeScreen';

type Props = Pick<ComponentProps<typeof MoleculeScreen>, 'title' | 'helpSection' | 'rightComponent' | 'refusal'> & {
  /** As wide as the screen, above the fields. */
  head?: ReactNode;
  /** What the button says. */
  action: string;
  isSaving: boolean;
  onSave: () => void;
  children: ReactNode;
};

/** A screen that is one form: its fields scroll over the button that saves them. */
export const FormScreen = ({ head, action, isSaving, onSave, children, ...screen }: Props) => (
  <MoleculeScreen helpSection={false} {...screen} scrolls bottomButton={{ title: action, isLoading: isSaving, onPress: onSave }}>
    {head}
    <View style={styles.fields}>{children}</View>
  </MoleculeScreen>
);

const styles = StyleSheet.create({ fields: { flexGrow: 1, padding: 16 } });
