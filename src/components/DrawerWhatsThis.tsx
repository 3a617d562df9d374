/*
 * Shows a heading and a text in a drawer, both handed in by the caller, with the drawer's own
 * props passed through. The title stands before those props, so a caller can replace it with a
 * modalTitle.
 */
import { StyleSheet, View } from 'react-native';

import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomText } from './AtomText';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

type Props = DrawerProps & { headContent?: string; bodyContent?: string };

/** Explains a field. */
export function DrawerWhatsThis({ headContent, bodyContent, ...drawer }: Props) {
  return (
    <MoleculeBottomDrawer modalTitle="What's This" {...drawer}>
      <View style={styles.body}>
        <AtomText
          text={headContent}
          fontProperty={{
            fontTheme: 'headline_3',
            customStyle: { color: themeColors.black, fontFamily: themeFontFamily.medium },
          }}
        />
        <AtomText
          text={bodyContent}
          marginBottom={50}
          fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.black } }}
        />
      </View>
    </MoleculeBottomDrawer>
  );
}

/**
 * The lower padding is taken back to 0 because the last text brings its own margin of 50 below.
 */
const styles = StyleSheet.create({ body: { gap: 16, padding: 16, paddingBottom: 0 } });
