import type { TicketAttachment } from '@/api/tickets';
import type { PickedFile, PickedPicture } from '@/components/MoleculeImageDrawer';
import { bytesOfBase64 } from '@/core/values';

export const MOST_BYTES = 25_000_000;

const withCopies = (file: PickedFile): TicketAttachment => ({
  ...file,
  // Some phones report no size.
  file_size: file.file_size || bytesOfBase64(file.file_base_64),
  file_url: file.file_base_64,
  user_file_name: file.file_name,
});

/** Files come as a list, a scanned page as one picture. */
export function toAttachments(picked: PickedFile[] | PickedPicture): TicketAttachment[] {
  if (Array.isArray(picked)) return picked.map(withCopies);
  const { raw_base64 } = picked;
  if (!raw_base64) return [];
  return [withCopies({ file_type: 'image/jpeg', file_base_64: raw_base64, file_name: '', file_extension: 'jpeg', file_size: 0 })];
}

export const totalSize = (files: TicketAttachment[]) => files.reduce((sum, { file_size }) => sum + file_size, 0);

/** All copies of one file go together. */
export const withoutFile = (files: TicketAttachment[], removed: TicketAttachment) =>
  files.filter(({ file_base_64 }) => file_base_64 !== removed.file_base_64);
