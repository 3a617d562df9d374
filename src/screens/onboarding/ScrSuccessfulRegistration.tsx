import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomSnackbar } from '@/components/AtomSnackbar';
import { useBackKey } from '@/core/hooks/useBackKey';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { HomeScreens } from '@/navigation/routes';
import { store } from '@/store';
import { loginDevice } from '@/store/device';

import { Celebration } from './Celebration';

const SHOWN_TIME = 5000;

/** The new business opens by itself when the celebration ends. */
export function ScrSuccessfulRegistration() {
  // Below lies the form that was just sent.
  useBackKey(() => true);

  useEffect(() => {
    // Never cancelled: without it a business that was left early would stay closed.
    setTimeout(() => {
      if (!store.getState().passport.access_token) return; // logged out meanwhile
      store.dispatch(loginDevice());
      openRoute(HomeScreens.ScrHome);
    }, SHOWN_TIME);
  }, []);

  return (
    <View style={styles.screen}>
      <AtomSnackbar />
      <View role="img" aria-label={ovStrings.amazing} style={styles.screen}>
        <Celebration />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: themeColors.light } });
