import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Camera from 'lucide-react-native/icons/camera';
import Globe from 'lucide-react-native/icons/globe';
import Image from 'lucide-react-native/icons/image';

import { checkPermission, getImageFromDocScanner, getImageFromGallery, type PickedImage } from '@/core/deviceServices';
import { errorText } from '@/core/errorText';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { textGrowth } from '@/core/textGrowth';
import { themeColors, themeFontFamily } from '@/core/theme';
import { pickFiles } from '@/platform/filePicker';

import { AtomLoader } from './AtomLoader';
import { AtomPressable } from './AtomPressable';
import { AtomText } from './AtomText';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';
import { readPickedFiles, type PickedFile } from './pickedFile';

export type { PickedFile };

/** `imageBase64` is a data address. The camera adds `raw_base64`, the gallery the members of the picked image. */
export type PickedPicture = { imageBase64: string; raw_base64?: string } & Partial<PickedImage>;

type Props = DrawerProps & {
  showGoogleSearch?: boolean;
  onGoogleSearch?: () => void;
} & (
    | { isFileTypeAll?: false; onImagePicked: (picture: PickedPicture) => void }
    /** The second choice takes files of every type; the camera still gives its one picture. */
    | { isFileTypeAll: boolean; onImagePicked: (picked: PickedPicture | PickedFile[]) => void }
  );

const toDataAddress = (base64: string) => `data:image/jpeg;base64,${base64}`;

/**
 * Where every picture and attachment comes from. `onImagePicked` is called after the drawer has closed, or never.
 * Keep it drawn with `isModalVisible` off: it reports damaged files once it is closed.
 */
export function MoleculeImageDrawer(props: Props) {
  const { isFileTypeAll, onImagePicked, showGoogleSearch, onGoogleSearch, ...drawer } = props;
  const [isPicking, setIsPicking] = useState(false);
  const close = () => drawer.onCloseModal?.();
  // Not every browser tells that its file dialog was cancelled: closing the drawer ends the wait too.
  if (isPicking && !drawer.isModalVisible) setIsPicking(false);

  // In a browser a file dialog opens only from within the press, so nothing may be waited for before.
  const scanPicture = () => {
    const scan = getImageFromDocScanner((pages) => {
      const page = pages?.[0];
      if (page) onImagePicked({ imageBase64: toDataAddress(page), raw_base64: page });
    }, 1);
    scan.catch((error: unknown) => showFailure(errorText(error)));
    close();
  };

  const pickPicture = async () => {
    const permission = checkPermission();
    close();
    if ((await permission).status !== 'granted') return;
    await getImageFromGallery((image) => {
      if (image) onImagePicked({ ...image, imageBase64: toDataAddress(image.data) });
    });
  };

  const pickAnyFiles = async () => {
    setIsPicking(true);
    try {
      const { status } = await checkPermission();
      const chosen = status === 'granted' ? await pickFiles() : null;
      if (chosen) {
        const { files, damaged } = await readPickedFiles(chosen);
        showFailure(damaged.map((name) => `File ${name} is damaged`).join('\n'));
        if (isFileTypeAll) onImagePicked(files);
      }
    } catch (error) {
      showFailure(errorText(error));
    }
    setIsPicking(false);
    close();
  };

  const searchWeb = () => {
    onGoogleSearch?.();
    close();
  };

  return (
    <>
      <MoleculeBottomDrawer {...drawer} modalTitle={ovStrings.stock.choose_an_action} noModalHeader>
        <View style={styles.content}>
          <AtomText
            role="heading"
            text={ovStrings.stock.choose_an_action}
            fontProperty={{
              fontTheme: 'headline_2',
              customStyle: {
                fontFamily: themeFontFamily.regular,
                color: themeColors.primary,
                textTransform: 'uppercase',
              },
            }}
          />
          <View style={styles.choices}>
            <Choice label={ovStrings.camera} onPress={scanPicture}>
              <Camera {...icon} />
            </Choice>
            <Choice label={ovStrings.gallery} onPress={() => void (isFileTypeAll ? pickAnyFiles() : pickPicture())}>
              <Image {...icon} />
            </Choice>
            {showGoogleSearch && (
              <Choice label={ovStrings.google} onPress={searchWeb}>
                <Globe {...icon} />
              </Choice>
            )}
          </View>
          {isPicking && <AtomLoader />}
        </View>
      </MoleculeBottomDrawer>
    </>
  );
}

const icon = { size: 40, strokeWidth: 1.5, color: themeColors.secondary };

function Choice({ label, onPress, children }: { label: string; onPress: () => void; children: ReactNode }) {
  return (
    <AtomPressable onPress={onPress} style={styles.choice}>
      {children}
      <AtomText text={label} marginTop={10} theme="headline_4" />
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  content: { padding: 16 },
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: 16, marginTop: 16 },
  choice: {
    width: 81 * textGrowth,
    height: 81 * textGrowth,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: themeColors.blueAccentBgSec,
  },
});
