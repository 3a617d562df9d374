/*
 * Walks through three slides about billing with the phone as scanner, then opens the scanning
 * screen. Walkthrough hands the page number to renderPicture, which builds one drawing up in
 * steps: the phone alone, then a desktop beside it, then one more line on that desktop. The last
 * button runs startToScan, which records the visit in the store before it navigates.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { G, Path, Rect } from 'react-native-svg';

import { AppHeader } from '@/components/AppHeader';
import { Walkthrough } from '@/components/Walkthrough';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { HomeScreens } from '@/navigation/routes';
import { store } from '@/store';
import { setApplicationTapsightTutorialVisited } from '@/store/application';

/**
 * The order is tied to the drawing, which tests page === 0, page > 0 and page === 2, so moving or
 * adding a slide means adapting those tests. On page 0 the phone, spanning x 176 to 276, is
 * shifted by -66 to 110 to 210, which centres it at 160 in the 320 wide viewBox.
 */
const slides = [
  { header: 'Your phone camera will now work as a scanner', text: 'No more barcode guns required' },
  { header: 'Scan items from phone to add to bill on desktop', text: 'Either Item Barcode or its Batch Information' },
  { header: 'Now everyone can scan with Tapsight', text: 'Then why the delay, simply scan away :)' },
];

const startToScan = () => {
  // Set only on this path, so leaving from an earlier slide does not change the flag.
  store.dispatch(setApplicationTapsightTutorialVisited(true));
  openRoute(HomeScreens.ScrScanBarcodeScanText);
};

/** Shown until somebody has gone through it to the end. */
export const ScrTapsightTutorial = () => (
  <Walkthrough
    slides={slides}
    lastButton="Start to Scan"
    onDone={startToScan}
    header={
      <View style={styles.header}>
        <AppHeader title="Billing via Tapsight" theme="Primary" bottomLine />
      </View>
    }
    renderPicture={(page) => (
      <Svg width="86%" height="90%" viewBox="0 0 320 300" fill="none" aria-hidden>
        <G stroke={secondary} strokeWidth={3} strokeLinecap="round" strokeLinejoin="round">
          {page > 0 && (
            <>
              <Rect x={20} y={52} width={196} height={128} rx={10} fill={light} />
              <Path d="M118 180v28M82 210h72" />
              <Path d="M40 80h70M40 100h110M40 120h88" stroke={blueBg} strokeWidth={8} />
              <Path d={page === 2 ? 'M40 140h104M40 160h64' : 'M40 140h104'} stroke={secondary} strokeWidth={8} />
            </>
          )}
          <G transform={page === 0 ? 'translate(-66 -6)' : undefined}>
            <Rect x={176} y={88} width={100} height={186} rx={16} fill={light} />
            <Path d="M212 102h28" />
            <Path d="M194 148v-14a6 6 0 0 1 6-6h10M242 128h10a6 6 0 0 1 6 6v14M258 212v14a6 6 0 0 1-6 6h-10M210 232h-10a6 6 0 0 1-6-6v-14" />
            <Path d="M208 152v56M218 152v56M234 152v56M244 152v56" strokeWidth={5} stroke={primary} />
            <Path d="M186 180h80" stroke={pink} />
          </G>
        </G>
      </Svg>
    )}
  />
);

/**
 * Both the slides' drawing and its colours are evaluated at render time, so this may stand below
 * the component.
 */
const { secondary, light, blueBg, primary, pink } = themeColors;

const styles = StyleSheet.create({ header: { backgroundColor: themeColors.light } });
