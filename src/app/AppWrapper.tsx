import { useEffect, useState, useSyncExternalStore } from 'react';
import { Platform, StyleSheet, Text, View } from 'react-native';
import { DefaultTheme, NavigationContainer, type InitialState } from '@react-navigation/native';
import { StatusBar } from 'expo-status-bar';
import { SafeAreaProvider, SafeAreaView } from 'react-native-safe-area-context';
import { enableScreens } from 'react-native-screens';
import { Provider } from 'react-redux';

import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useAppFonts } from '@/core/hooks/useAppFonts';
import { COLUMN_WIDTH } from '@/core/hooks/useDrawArea';
import { themeColors } from '@/core/theme';
import { askUser } from '@/core/userQuestion';
import { navigationRef, openWaitingRoute } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';
import { onBackKey } from '@/platform/backKey';
import { forgetCaret } from '@/platform/forgetCaret';
import { followFocus, returnFocus } from '@/platform/keyFocus';
import { onPartGone } from '@/platform/newRelease';
import { onOwnAddress, takeOpeningPath } from '@/platform/openAddress';
import { isTabLeft, startTabAgain } from '@/platform/otherTabs';
import { rnPersistor, store } from '@/store';

import { App } from './App';
import { followLink, linking } from './linking';

const isBrowser = Platform.OS === 'web';
const theme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: themeColors.light } };

async function offerNewPage() {
  const answer = await askUser({
    title: 'New Version Available',
    text: 'This page was opened before it came, and has to be loaded anew to go on. A new bill is kept as a draft; save anything else first.',
    left: 'Later',
    right: 'Load Anew',
  });
  if (answer !== 'right') return;
  await rnPersistor.flush();
  startTabAgain();
}

if (isBrowser) {
  onPartGone(() => void offerNewPage());
  // Hides the tabs behind the one in front, which the keyboard and screen readers would find otherwise.
  enableScreens();
  forgetCaret();
  followFocus();
  // Asked last, as it was here first: the navigation's own step back, which a phone's container takes by itself.
  onBackKey(() => {
    if (!navigationRef.isReady() || !navigationRef.canGoBack()) return false;
    navigationRef.goBack();
    return true;
  });
}

/** In a browser the container would write every screen's path into the address, so there links are followed here. */
const openingState = () => {
  const path = takeOpeningPath();
  return path ? (linking.getStateFromPath(path, linking.config) as InitialState | undefined) : undefined;
};

/** The screens between the system's bars. Only the first one has the whole window, as the system's start picture before. */
function Navigation() {
  const [initialState] = useState(() => (isBrowser ? openingState() : undefined));
  const [isReady, setIsReady] = useState(false);
  useEffect(() => (isReady ? onOwnAddress(followLink) : undefined), [isReady]);
  const [isSplash, setIsSplash] = useState(true);
  const followRoute = () => setIsSplash(navigationRef.getCurrentRoute()?.name === LandingScreens.ScrSplash);
  return (
    <SafeAreaView edges={isSplash ? [] : undefined} style={styles.column}>
      <StatusBar style={isSplash ? 'light' : 'dark'} />
      <View style={styles.whole}>
        <NavigationContainer
          ref={navigationRef}
          theme={theme}
          linking={isBrowser ? { ...linking, enabled: false } : linking}
          initialState={initialState}
          fallback={<Text>Loading...</Text>}
          documentTitle={{ enabled: false }}
          onReady={() => {
            setIsReady(true);
            followRoute();
          }}
          onStateChange={() => {
            openWaitingRoute();
            followRoute();
            returnFocus();
          }}
          onUnhandledAction={() => {}}
        >
          <App />
        </NavigationContainer>
      </View>
    </SafeAreaView>
  );
}

/** Draws nothing until the stored state is back, so that no screen and no link sees a fresh one. */
export function AppWrapper() {
  const isRestored = useSyncExternalStore(rnPersistor.subscribe, rnPersistor.isRestored);
  const isLeft = useSyncExternalStore(isTabLeft.subscribe, isTabLeft.get);
  const hasFonts = useAppFonts();
  if (!(isRestored || isLeft) || !hasFonts) return null;
  return (
    <Provider store={store}>
      <SafeAreaProvider style={styles.window}>
        {isLeft ? (
          <View style={styles.column}>
            <MoleculeTryAgain message="Orvanta is open in another tab" title="Use This Tab" onTryAgain={startTabAgain} />
          </View>
        ) : (
          <Navigation />
        )}
      </SafeAreaProvider>
    </Provider>
  );
}

const styles = StyleSheet.create({
  // In a wide browser window the application stands in a column of its own.
  window: { flex: 1, alignItems: 'center', backgroundColor: isBrowser ? themeColors.gray2 : themeColors.light },
  column: {
    flex: 1,
    width: '100%',
    maxWidth: isBrowser ? COLUMN_WIDTH : undefined,
    backgroundColor: themeColors.light,
  },
  whole: { flex: 1 },
});
