import type { PrescriptionPage } from '@/api/prescriptions';
import type { PickedPicture } from '@/components/MoleculeImageDrawer';

/** A page with what it is drawn from: the text of a new picture is megabytes long, its file is not. */
export type ShownPage = { key: string; source: string; page: PrescriptionPage };

let count = 0;

export const toShownPage = (page: PrescriptionPage, source = page.record_image_url): ShownPage => {
  count += 1;
  return { key: String(count), source, page };
};

/** In a browser the path of a picked file has no extension, and the scanner gives no path at all. */
const extensionOf = ({ path = '', mime = '' }: PickedPicture) => /\.([^./]+)$/.exec(path)?.[1] ?? mime.split('/')[1] ?? '';

export const pageOfPicture = (picture: PickedPicture): ShownPage =>
  toShownPage(
    {
      record_image_url: picture.imageBase64,
      record_image_base64: picture.imageBase64,
      file_extension: extensionOf(picture),
    },
    picture.path,
  );
