/** A page does not see the folder: it knows the names that it has used itself. */
const used = new Set<string>();

export const isNameTaken = async (name: string): Promise<boolean> => used.has(name);

/** Hands a file to the browser, which saves it as any download. */
export async function writeDownload(name: string, type: string, base64: string, _title: string): Promise<void> {
  const bytes = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
  const link = document.createElement('a');
  link.href = URL.createObjectURL(new Blob([bytes], { type }));
  link.download = name;
  link.click();
  used.add(name);
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}
