/** How many bytes the Base64 text stands for. */
export const bytesOfBase64 = (base64: string): number =>
  Math.floor((3 * base64.length) / 4) - (base64.endsWith('==') ? 2 : base64.endsWith('=') ? 1 : 0);

/** The text of a file that came as Base64. One that is not UTF-8 is taken byte by byte. */
export function textOfBase64(base64: string): string {
  const bytes = atob(base64);
  try {
    return decodeURIComponent(bytes.replace(/[^]/g, (byte) => `%${byte.charCodeAt(0).toString(16).padStart(2, '0')}`));
  } catch {
    return bytes;
  }
}
