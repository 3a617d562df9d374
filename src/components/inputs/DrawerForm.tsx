import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { AtomButton } from '@/components/AtomButton';
import { themeColors } from '@/core/theme';
import { keepFocusInView } from '@/platform/focusInView';

type Props = { action: string; isLoading?: boolean; onPress: () => void; children: ReactNode };

/** The fields of a form drawer over its button, which stays in view. The drawer must be told `hasOwnScroll`. */
export const DrawerForm = ({ action, isLoading, onPress, children }: Props) => (
  <>
    <ScrollView
      style={styles.fields}
      contentContainerStyle={styles.content}
      keyboardShouldPersistTaps="handled"
      onLayout={keepFocusInView}
    >
      {children}
    </ScrollView>
    <View style={styles.action}>
      <AtomButton state="primary" title={action} isLoading={isLoading} onPress={onPress} />
    </View>
  </>
);

const styles = StyleSheet.create({
  fields: { flexGrow: 0, flexShrink: 1 },
  content: { paddingHorizontal: 16, paddingTop: 16 },
  // What scrolls must not touch the button, and the last field keeps its usual distance.
  action: { marginTop: -8, padding: 16, paddingTop: 8, backgroundColor: themeColors.light },
});
