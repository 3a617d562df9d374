import { useState } from 'react';
import Camera from 'lucide-react-native/icons/camera';

import { themeColors, themeFontFamily } from '@/core/theme';
import type { ProofPicture } from '@/store/billPayment';

import { AtomButton } from './AtomButton';
import { AtomText } from './AtomText';
import { MoleculeImageDrawer } from './MoleculeImageDrawer';

type Props = {
  heading: string;
  buttonTitle: string;
  /** A picture can take its time to come: add it to what the list holds by then. */
  onAdd: (picture: ProofPicture) => void;
};

/** The way to add a slip or receipt to an entry. Its owner shows the pictures. */
export function ProofUpload({ heading, buttonTitle, onAdd }: Props) {
  const [isAdding, setIsAdding] = useState(false);
  return (
    <>
      <AtomText text={heading} theme="headline_3" />
      <AtomButton
        title={buttonTitle}
        state="dotted"
        borderColor={themeColors.secondary}
        fontProperty={{ customStyle: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold } }}
        iconName={<Camera size={20} color={themeColors.secondary} />}
        onPress={() => setIsAdding(true)}
      />
      <MoleculeImageDrawer
        isModalVisible={isAdding}
        showGoogleSearch={false}
        onCloseModal={() => setIsAdding(false)}
        onImagePicked={({ imageBase64 }) => onAdd({ transaction_record_image_url: imageBase64 })}
      />
    </>
  );
}
