import { useContext, type ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors } from '@/core/theme';

import { ModalWindow } from './ModalWindow';
import { MoleculeScreen } from './MoleculeScreen';

type Props = Omit<ComponentProps<typeof MoleculeScreen>, 'onBackPress' | 'answersArrow'> & { onClose: () => void };

/** A drawer that looks like a screen and covers the one below. Its arrow and the back key ask its owner to close it. */
export function MoleculeWindow({ onClose, ...screen }: Props) {
  const insets = useContext(SafeAreaInsetsContext);
  const { width } = useDrawArea();
  return (
    <ModalWindow aria-label={screen.title} onBackKey={onClose}>
      <View style={[styles.window, { paddingTop: insets?.top, paddingBottom: insets?.bottom }]}>
        <View style={[styles.column, { width }]}>
          <MoleculeScreen helpSection={false} {...screen} answersArrow onBackPress={onClose} />
        </View>
      </View>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, alignItems: 'center', backgroundColor: themeColors.light },
  column: { flex: 1 },
});
