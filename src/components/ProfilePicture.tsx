import { useContext, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import Camera from 'lucide-react-native/icons/camera';

import { themeColors } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { ReadOnly } from './inputs/readOnly';
import { MoleculeImageDrawer } from './MoleculeImageDrawer';

type Props = {
  /** What it shows, for screen readers. */
  name: string;
  address?: string | null;
  /** Stands in its place while there is none. */
  icon: LucideIcon;
  /** Gets the new picture as a data address. */
  onPick: (address: string) => void;
  /** No other picture can be chosen, as while the last one is being saved. */
  isResting?: boolean;
};

/** A round picture of a person or a business; a press replaces it. */
export function ProfilePicture({ name, address, icon: Icon, onPick, isResting }: Props) {
  const [isPicking, setIsPicking] = useState(false);
  const isReadOnly = useContext(ReadOnly);
  return (
    <View style={styles.place}>
      <AtomPressable
        aria-label={name}
        onPress={isResting || isReadOnly ? undefined : () => setIsPicking(true)}
        style={styles.circle}
      >
        {address ? (
          <Image source={{ uri: address }} alt="" style={styles.picture} />
        ) : (
          <Icon size={56} strokeWidth={1.5} color={themeColors.secondary} />
        )}
        {!isReadOnly && (
          <View style={styles.mark}>
            <Camera size={16} color={themeColors.light} />
          </View>
        )}
      </AtomPressable>
      <MoleculeImageDrawer
        isModalVisible={isPicking}
        onCloseModal={() => setIsPicking(false)}
        onImagePicked={({ imageBase64 }) => onPick(imageBase64)}
      />
    </View>
  );
}

const SIZE = 130;

const styles = StyleSheet.create({
  place: { alignItems: 'center', paddingVertical: 24 },
  circle: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SIZE / 2,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  picture: { width: SIZE, height: SIZE, borderRadius: SIZE / 2 },
  mark: {
    position: 'absolute',
    right: 4,
    bottom: 4,
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: themeColors.light,
    borderRadius: 16,
    backgroundColor: themeColors.secondary,
  },
});
