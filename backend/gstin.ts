const GSTIN_CHARACTERS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** The GST number of a firm: state code, PAN, "1Z" and the check character. */
export function gstinOf(stateCode: string, pan: string) {
  const body = `${stateCode}${pan}1Z`;
  const sum = Array.from(body).reduce((total, character, index) => {
    const product = GSTIN_CHARACTERS.indexOf(character) * (index % 2 ? 2 : 1);
    return total + Math.floor(product / 36) + (product % 36);
  }, 0);
  return body + GSTIN_CHARACTERS[(36 - (sum % 36)) % 36];
}
