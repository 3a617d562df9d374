/*
 * Draws the top row of a drawer: a picture and a title, with the controls that close it on either
 * side. Three props together decide which controls appear: hideCloseButton takes them all away,
 * isFullHeight puts an arrow at the left in place of the icon, and closeButtonText puts a link
 * where the icon would stand. Whichever is pressed calls the same onClose, so the owner of the
 * drawer does the closing.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import X from 'lucide-react-native/icons/x';

import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomText, type FontProperty } from './AtomText';
import { drawPicture, type Picture } from './picture';

export type DrawerHeaderProps = {
  modalTitle?: string;
  modalTitleFontProperty?: FontProperty;
  boldHeader?: boolean;
  HeaderIcon?: Picture;
  headerCenter?: boolean;
  headerStyles?: StyleProp<ViewStyle>;
  hideCloseButton?: boolean;
  closeButtonText?: string;
  /** For long forms: as high as the window allows, with an arrow back in place of the close icon. */
  isFullHeight?: boolean;
  onClose: () => void;
};

/**
 * With both isFullHeight and closeButtonText, the arrow and the link are shown side by side with
 * the title between them.
 */
export function DrawerHeader(props: DrawerHeaderProps) {
  const { modalTitle, closeButtonText, isFullHeight, hideCloseButton, onClose } = props;
  // A font from the caller replaces this object whole, so boldHeader has no effect then.
  const titleFont = props.modalTitleFontProperty ?? {
    customStyle: { fontFamily: props.boldHeader ? themeFontFamily.bold : themeFontFamily.medium },
  };
  return (
    <View style={[styles.header, props.headerStyles]}>
      {isFullHeight && !hideCloseButton && (
        <AtomPressable aria-label="Back" onPress={onClose} style={styles.arrow}>
          <ArrowLeft size={24} color={themeColors.dark} />
        </AtomPressable>
      )}
      <View style={[styles.title, props.headerCenter && styles.centred]}>
        {drawPicture(props.HeaderIcon)}
        <AtomText role="heading" text={modalTitle} fontProperty={titleFont} numberOfLines={2} customStyles={styles.text} />
      </View>
      {!hideCloseButton &&
        (closeButtonText ? (
          <AtomText text={closeButtonText} onPress={onClose} theme="link" fontProperty={{ fontTheme: 'headline_4' }} />
        ) : (
          !isFullHeight && (
            <AtomPressable aria-label="Close" onPress={onClose}>
              <X size={24} color={themeColors.dark} />
            </AtomPressable>
          )
        ))}
    </View>
  );
}

/**
 * The title box takes the width that the controls leave, and its text may shrink, so a long title
 * wraps instead of pushing the close control out.
 */
const styles = StyleSheet.create({
  header: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    // Only a title of two lines needs it.
    paddingVertical: 10,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray5,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: themeColors.blueBg,
  },
  arrow: { marginRight: 16 },
  title: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8, marginRight: 12 },
  centred: { justifyContent: 'center' },
  text: { flexShrink: 1 },
});
