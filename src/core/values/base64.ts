/** The text of a file that came as Base64. One that is not UTF-8 is taken byte by byte. */
export function textOfBase64(base64: string): string {
  const bytes = atob(base64);
  try {
    return decodeURIComponent(bytes.replace(/[^]/g, (byte) => `%${byte.charCodeAt(0).toString(16).padStart(2, '0')}`));
  } catch {
    return bytes;
  }
}
