import { ScrollView, StyleSheet, View } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';

import { webPrefix } from '@/api/config';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useParams } from '@/core/hooks/useParams';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute, returnOr } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

const address = webPrefix.replace(/^https?:\/\/|\/$/g, '');

const steps = [
  'Switch on your computer and open its browser',
  `Type ${address} into the address bar`,
  'Sign in with the mobile number that you use here',
];

/** How to open the application on a computer. */
export function ScrOrvantaOnDesktop() {
  const params = useParams<'ScrOrvantaOnDesktop'>();
  return (
    <MoleculeScreen
      title={ovStrings.more.use_orvanta_on_desktop}
      helpSection={false}
      bottomButton={{
        title: 'Yes, It Opened!',
        onPress: () => returnOr(() => openRoute(params.toScreen ?? MoreScreens.ScrMore)),
      }}
    >
      <ScrollView>
        <ComputerPicture />
        <View role="list" style={styles.steps}>
          {steps.map((step, index) => (
            <View key={step} role="listitem" style={styles.step}>
              <View style={styles.number}>
                <AtomText text={index + 1} theme="headline_3" customStyles={styles.digit} />
              </View>
              <AtomText text={step} customStyles={styles.text} />
            </View>
          ))}
        </View>
      </ScrollView>
    </MoleculeScreen>
  );
}

function ComputerPicture() {
  const { width } = useDrawArea();
  const { secondary, light, blueBg, blueAccentBgSec } = themeColors;
  const line = { stroke: secondary, strokeWidth: 4, strokeLinejoin: 'round', strokeLinecap: 'round' } as const;
  return (
    <Svg width={width} height={width} viewBox="0 0 390 390" aria-hidden>
      <Rect width={390} height={390} fill={blueAccentBgSec} />
      <Circle cx={195} cy={190} r={150} fill={blueBg} />
      <Rect x={65} y={92} width={260} height={170} rx={12} fill={light} {...line} />
      <Path d="M65 126h260M165 262l-10 40h80l-10-40M130 302h130" fill="none" {...line} />
      <Circle cx={84} cy={109} r={5} fill={secondary} />
      <Circle cx={102} cy={109} r={5} fill={secondary} />
      <Rect x={124} y={102} width={180} height={14} rx={7} fill={blueBg} />
      <Rect x={84} y={144} width={70} height={98} rx={6} fill={blueBg} />
      <Path d="M174 154h130M174 178h130M174 202h90" fill="none" {...line} />
      <Rect x={244} y={220} width={60} height={22} rx={6} fill={secondary} />
    </Svg>
  );
}

const styles = StyleSheet.create({
  steps: { gap: 20, padding: 16, paddingVertical: 24 },
  step: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  number: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 18,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  digit: { color: themeColors.secondary },
  text: { flex: 1 },
});
