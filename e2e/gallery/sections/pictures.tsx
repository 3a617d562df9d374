/*
 * Opens the picture drawer in three variants, and two ways of viewing the picked image. One state
 * value says which of them is showing, and the image picked under 'Picture' or 'With web search'
 * is kept for both viewers. A line of text reports the last result.
 */
import { useState } from 'react';

import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { ImageFullScreen } from '@/components/ImageFullScreen';
import { MoleculeImageDrawer } from '@/components/MoleculeImageDrawer';
import { MoleculeImagePreviewModal } from '@/components/MoleculeImagePreviewModal';

import { LONG_NAME } from '../parts';

export function Pictures() {
  // 'picture' and 'search' open the same drawer; the second merely turns on the web search option.
  const [open, setOpen] = useState<'picture' | 'files' | 'search' | 'full' | 'preview' | null>(null);
  // Undefined until an image is picked, and so are the viewers' URLs. Picks made under 'Any file'
  // are reported but not stored here.
  const [picture, setPicture] = useState<string>();
  const [result, setResult] = useState('');
  const close = () => setOpen(null);
  return (
    <>
      <AtomButton state="outline" title="Picture" marginBottom={16} onPress={() => setOpen('picture')} />
      <AtomButton state="outline" title="Any file" marginBottom={16} onPress={() => setOpen('files')} />
      <AtomButton state="outline" title="With web search" marginBottom={16} onPress={() => setOpen('search')} />
      <AtomButton state="outline" title="Full screen" marginBottom={16} onPress={() => setOpen('full')} />
      <AtomButton
        state="outline"
        title="Preview for two seconds"
        marginBottom={16}
        onPress={() => {
          setOpen('preview');
          // The preview is given no close handler, so this timer is what takes it away.
          setTimeout(close, 2000);
        }}
      />
      <AtomText text={result} />
      <MoleculeImageDrawer
        isModalVisible={open === 'picture' || open === 'search'}
        showGoogleSearch={open === 'search'}
        onGoogleSearch={() => setResult('web search')}
        onCloseModal={close}
        onImagePicked={({ imageBase64, mime, size }) => {
          setPicture(imageBase64);
          // Without a mime type the text says "camera". Only the first 23 characters of the image
          // data are shown, as the whole string would flood the screen.
          setResult(`${mime ?? 'camera'} ${size ?? ''} ${imageBase64.slice(0, 23)}`);
        }}
      />
      <MoleculeImageDrawer
        isModalVisible={open === 'files'}
        isFileTypeAll
        onCloseModal={close}
        onImagePicked={(picked) =>
          setResult(
            Array.isArray(picked)
              ? picked.map((file) => `${file.file_name} (${file.file_extension}, ${file.file_size})`).join(', ') || 'none'
              : 'one picture',
          )
        }
      />
      <ImageFullScreen visible={open === 'full'} imageUrl={picture} modalTitle={LONG_NAME} onClose={close} />
      {open === 'preview' && <MoleculeImagePreviewModal imageUrl={picture} modalTitle={LONG_NAME} />}
    </>
  );
}
