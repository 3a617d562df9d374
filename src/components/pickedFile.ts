import type { ChosenFile } from '@/platform/filePicker';

/** An attachment in the form in which the back ends take it. */
export type PickedFile = {
  file_type: string;
  file_base_64: string;
  file_name: string;
  file_extension?: string;
  file_size: number;
};

const extensionOf = (name: string) => (name.includes('.') ? name.slice(name.lastIndexOf('.') + 1) : undefined);

/** Reads the files one after the other, since a cheap phone may not hold several large ones twice. */
export async function readPickedFiles(chosen: ChosenFile[]): Promise<{ files: PickedFile[]; damaged: string[] }> {
  const files: PickedFile[] = [];
  const damaged: string[] = [];
  for (const { name, mime, size, readBase64 } of chosen) {
    const content = await readBase64().catch(() => '');
    if (!content || !mime || !name) {
      damaged.push(name);
      continue;
    }
    files.push({
      file_type: mime,
      file_base_64: content,
      file_name: name,
      file_extension: extensionOf(name),
      file_size: size,
    });
  }
  return { files, damaged };
}
