/// <reference types="expo/types/metro-require" />
import { useSyncExternalStore, type ComponentType } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';

import { AtomSnackbar } from '@/components/AtomSnackbar';
import { AtomText } from '@/components/AtomText';
import { useAppFonts } from '@/core/hooks/useAppFonts';
import { COLUMN_WIDTH } from '@/core/hooks/useDrawArea';
import { themeColors } from '@/core/theme';
// Evaluated at once, as the application does: it follows the first touch.
import '@/platform/backKey';
import { store } from '@/store';

// Every file of `sections` is a page of its own, at the address "#" and its name. It exports one component, and
// `isWholeScreen` when that fills the window by itself.
type Section = Record<string, ComponentType> & { isWholeScreen?: boolean };

const files = require.context('./sections', false, /\.tsx$/);
const sections = new Map(files.keys().map((key) => [key.slice(2, -4), files(key) as Section]));

const followHash = (listener: () => void) => {
  window.addEventListener('hashchange', listener);
  return () => window.removeEventListener('hashchange', listener);
};

const Contents = () =>
  [...sections.keys()].map((name) => (
    <AtomText
      key={name}
      text={name}
      marginBottom={24}
      fontProperty={{ customStyle: { color: themeColors.secondary } }}
      onPress={() => {
        location.hash = name;
      }}
    />
  ));

/** The page on which all shared controls can be looked at together. */
export function AppWrapper() {
  const name = useSyncExternalStore(followHash, () => location.hash.slice(1));
  if (!useAppFonts()) return null;
  const { isWholeScreen, ...parts } = sections.get(name) ?? {};
  const Shown = Object.values(parts)[0] ?? Contents;
  return (
    <Provider store={store}>
      <SafeAreaProvider style={styles.window}>
        <View style={styles.column}>
          <AtomSnackbar />
          {isWholeScreen ? (
            <Shown />
          ) : (
            <ScrollView key={name} contentContainerStyle={styles.content}>
              <Shown />
            </ScrollView>
          )}
        </View>
      </SafeAreaProvider>
    </Provider>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, alignItems: 'center', backgroundColor: themeColors.gray2 },
  column: { flex: 1, width: '100%', maxWidth: COLUMN_WIDTH, backgroundColor: themeColors.light },
  content: { padding: 16 },
});
