/*
 * Tells the user that no desktop could be reached and asks for its sales page to be opened. The
 * drawer keeps no state of its own: the parent rules isModalVisible and isChecking, and a press
 * goes back to it through onDismiss. Back key, outside touch and close button are all switched
 * off, so the drawer stays until the parent hides it. The link below the picture goes to the
 * desktop help page and hands over backToHere() as its last argument.
 */
import { StyleSheet, Text, View } from 'react-native';
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import Svg, { Path, Rect } from 'react-native-svg';

import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { themeColors, themeFontFamily } from '@/core/theme';
import { backToHere, navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';

/**
 * Calling onDismiss hides nothing by itself. The parent looks for the desktop again and holds
 * isChecking true meanwhile, which puts the button into its loading state.
 */
type Props = { isModalVisible: boolean; isChecking: boolean; onDismiss: () => void };

const { secondary, blueBg, light, primary } = themeColors;

/** No desktop waits for codes. Only its button leads on: it looks for one again. */
export const DrawerSocketConnectionFailed = ({ isModalVisible, isChecking, onDismiss }: Props) => (
  <MoleculeBottomDrawer
    isModalVisible={isModalVisible}
    modalTitle="Error While Scanning"
    boldHeader
    headerCenter
    hideCloseButton
    HeaderIcon={<CircleAlert size={24} color={themeColors.redError} />}
    disableHardWareBackPress
    disableTouchOutsideToClose
    footer={
      <View style={styles.button}>
        <AtomButton title="Dismiss" state="primary" isLoading={isChecking} onPress={onDismiss} />
      </View>
    }
  >
    <View style={styles.body}>
      <Svg width={180} height={140} viewBox="0 0 180 140" fill="none" strokeLinecap="round" aria-hidden>
        <Rect x={12} y={8} width={156} height={98} rx={10} fill={light} stroke={secondary} strokeWidth={3} />
        <Path d="M12 30h156" stroke={secondary} strokeWidth={3} />
        <Path d="M28 48h60M28 62h84M28 76h48" stroke={blueBg} strokeWidth={6} />
        <Path d="M126 88h26" stroke={primary} strokeWidth={8} />
        <Path d="M90 106v22M62 130h56" stroke={secondary} strokeWidth={3} />
      </Svg>
      <Text style={styles.text}>
        <AtomText text="Please keep the " />
        <AtomText text="Add Sales" fontProperty={strong} />
        <AtomText text=" page" />
      </Text>
      <AtomText text="Open on Desktop App" />
      <AtomText
        text="How to open Orvanta App on Desktop?"
        theme="link"
        textAlign="center"
        fontProperty={{ fontTheme: 'headline_4' }}
        onPress={() => navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrOrvantaOnDesktop, false, backToHere())}
      />
    </View>
  </MoleculeBottomDrawer>
);

/**
 * It can stand below the component because it is read only while rendering, when the whole module
 * has been evaluated.
 */
const strong = { customStyle: { fontFamily: themeFontFamily.semi_bold } };

/**
 * The sentence is one outer Text with three pieces inside, so the centring belongs to that Text
 * and not to the pieces.
 */
const styles = StyleSheet.create({
  body: { alignItems: 'center', gap: 12, padding: 24 },
  text: { textAlign: 'center' },
  button: { padding: 16 },
});
