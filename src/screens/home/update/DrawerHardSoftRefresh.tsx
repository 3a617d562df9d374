/*
 * Shows the update drawer on the home screen, driven by two flags in the store. One flag makes the
 * update forced, the other optional, and this choice decides whether the drawer can be closed at
 * all. Dismissing an optional update clears the banner flag and remembers the version as ignored.
 * The button opens the store page in both cases.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, G, Path, Rect } from 'react-native-svg';

import { storePage } from '@/api/config';
import { AtomButton } from '@/components/AtomButton';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors } from '@/core/theme';
import { navigateToDeepLink } from '@/navigation/navigation';
import { store, useAppSelector } from '@/store';
import { setIgnoreSoftUpdateVersion } from '@/store/device';
import { set_soft_refresh_banner_flag } from '@/store/updateModal';

const { secondary, blueBg, blueAccentBgSec, light, primary } = themeColors;

/** Offers a newer version. A forced update leaves no other way on; an optional one is offered once for each version. */
export function DrawerHardSoftRefresh({ isFocused }: { isFocused: boolean }) {
  // The picture takes 0.45 of this height: a draw area 800 high gives it 360.
  const { height } = useDrawArea();
  const flags = useAppSelector((state) => state.updateModal);
  // Forced wins when both flags are set: the drawer then has no close handler, and back key and
  // outside touch are disabled.
  const isForced = flags.show_hard_refresh_modal;
  const isOffered = isForced || flags.show_soft_refresh_modal;

  const dismiss = () => {
    store.dispatch(set_soft_refresh_banner_flag(false));
    // Read from the store at the moment of the press, since rendering does not need it. With no
    // known version nothing is marked as ignored, and only the flag is cleared.
    const { latest_version } = store.getState().device;
    if (latest_version) store.dispatch(setIgnoreSoftUpdateVersion(latest_version));
  };
  return (
    <MoleculeBottomDrawer
      modalTitle="New Update Available!"
      // Over another screen it would cover a bill that is being typed.
      isModalVisible={isFocused && isOffered}
      onCloseModal={isForced ? undefined : dismiss}
      hideCloseButton={isForced}
      closeButtonText="Dismiss"
      disableHardWareBackPress={isForced}
      disableTouchOutsideToClose={isForced}
      footer={
        <View style={styles.button}>
          <AtomButton
            title="Update My App"
            state="primary"
            onPress={() => {
              // Going to the store page counts as an answer to an optional offer. A forced one
              // leaves the flags alone, so the drawer is still there if the user comes back
              // without having updated.
              if (!isForced) dismiss();
              navigateToDeepLink(storePage);
            }}
          />
        </View>
      }
    >
      <Svg width="100%" height={0.45 * height} viewBox="0 0 358 300" fill="none" aria-hidden>
        <Circle cx={179} cy={150} r={128} fill={blueAccentBgSec} />
        <G stroke={secondary} strokeWidth={3} strokeLinecap="round" strokeLinejoin="round">
          <Rect x={116} y={42} width={126} height={216} rx={18} fill={light} />
          <Path d="M166 58h26" />
          <Path d="M179 104v76M150 152l29 30 29-30" strokeWidth={8} />
          <Path d="M142 212h74" stroke={primary} strokeWidth={6} />
        </G>
        <Circle cx={242} cy={62} r={20} fill={blueBg} stroke={secondary} strokeWidth={3} />
        <Path d="M234 62l6 6 11-13" stroke={secondary} strokeWidth={4} strokeLinecap="round" strokeLinejoin="round" />
      </Svg>
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({ button: { padding: 16 } });
