import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { themeColors, themeFontFamily, themeFontSizes } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomText, type FontProperty } from './AtomText';
import { drawPicture, type Picture } from './picture';

type Props = {
  ButtonImage?: Picture;
  button_text?: string;
  is_collapsed?: boolean;
  onPress?: () => void;
  button_styles?: StyleProp<ViewStyle>;
};

const textFont: FontProperty = {
  customStyle: { color: themeColors.light, fontFamily: themeFontFamily.medium, fontSize: themeFontSizes.small },
};

/**
 * The "add" button that floats over the end of a list. It stands before that list, or keys would reach it after the last
 * row. `useCollapseOnScroll` shrinks it to its icon.
 */
export function MoleculeCollapseButton(props: Props) {
  const { button_text, is_collapsed, onPress } = props;
  return (
    <AtomPressable aria-label={button_text} onPress={onPress} onDark style={[styles.button, props.button_styles]}>
      <View style={styles.picture}>{drawPicture(props.ButtonImage)}</View>
      {!is_collapsed && <AtomText text={button_text} fontProperty={textFont} />}
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  picture: { width: 24, alignItems: 'center' },
  button: {
    position: 'absolute',
    zIndex: 1,
    right: 16,
    bottom: 16,
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    paddingHorizontal: 20,
    borderRadius: 28,
    backgroundColor: themeColors.primary,
    boxShadow: `0 4px 16px ${themeColors.primaryAccent}`,
  },
});
