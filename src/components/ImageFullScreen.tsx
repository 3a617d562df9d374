/*
 * Shows one picture in a window over the whole screen, with a header, a link to close and a card
 * that holds the picture. The outer component mounts the inner one only while visible is true, so
 * the hooks for size, insets and focus run only for an open picture. Closing is left to the owner,
 * who must set visible to false in onClose.
 */
import { useContext } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomText } from './AtomText';
import { ModalWindow } from './ModalWindow';

/**
 * Without an imageUrl the window still opens, with its title and an empty card.
 */
type Props = {
  visible: boolean;
  imageUrl?: string | null;
  modalTitle?: string;
  onClose?: () => void;
};

/** A picture as large as the window allows. */
export function ImageFullScreen(props: Props) {
  return props.visible ? <OpenPicture {...props} /> : null;
}

function OpenPicture({ imageUrl, modalTitle, onClose }: Props) {
  const { width, height } = useDrawArea();
  // The context is read directly because it yields null without a provider, where the library's
  // hook would throw; the paddings are then left undefined.
  const insets = useContext(SafeAreaInsetsContext);
  const isScreenInFront = useScreenFocus();

  // Used by the back key and the link: while another screen is in front, they leave the picture
  // open.
  const closeInFront = () => {
    if (isScreenInFront) onClose?.();
  };

  return (
    <ModalWindow onBackKey={closeInFront} aria-label={modalTitle}>
      <View style={[styles.window, { height, paddingTop: insets?.top }]}>
        <View style={[styles.sheet, { width, paddingBottom: insets?.bottom }]}>
          {/* Not the screens' header: its arrow would leave a screen that a quick action opened, under the sheet. */}
          <View style={styles.header}>
            <AtomPressable aria-label="Back" onPress={onClose}>
              <ArrowLeft size={24} color={themeColors.dark} />
            </AtomPressable>
            <AtomText role="heading" text={modalTitle} ellipsis theme="headline_3" />
          </View>
          <View style={styles.strip}>
            <AtomText text={ovStrings.btn_close} onPress={closeInFront} theme="link" fontProperty={{ fontTheme: 'headline_4' }} />
          </View>
          <View style={styles.card}>
            {imageUrl ? (
              <Image source={{ uri: imageUrl }} resizeMode="contain" aria-label={modalTitle} style={styles.picture} />
            ) : null}
          </View>
        </View>
      </View>
    </ModalWindow>
  );
}

/**
 * The picture gets its size from the chain of flex values down from the window's fixed height, as
 * an image from an address has none of its own in React Native. Within that space "contain" keeps
 * its proportions. The sheet clips its content so that nothing sticks out at the rounded corners.
 */
const styles = StyleSheet.create({
  window: { alignItems: 'center', backgroundColor: themeColors.overlayNeutral },
  sheet: {
    flex: 1,
    overflow: 'hidden',
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: themeColors.light,
  },
  header: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingLeft: 16,
    paddingRight: 56,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray5,
  },
  strip: { height: 40, alignItems: 'flex-end', justifyContent: 'center', paddingHorizontal: 16 },
  card: {
    flex: 1,
    margin: 16,
    marginTop: 0,
    borderRadius: 12,
    backgroundColor: themeColors.light,
    boxShadow: `0 2px 8px ${themeColors.translucentPrimary}`,
  },
  picture: { flex: 1, margin: 8 },
});
