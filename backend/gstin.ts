import { gstStates } from './data/gstStates.ts';

const GSTIN_CHARACTERS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ';

function withCheck(body: string) {
  const sum = Array.from(body).reduce((total, character, index) => {
    const product = GSTIN_CHARACTERS.indexOf(character) * (index % 2 ? 2 : 1);
    return total + Math.floor(product / 36) + (product % 36);
  }, 0);
  return body + GSTIN_CHARACTERS[(36 - (sum % 36)) % 36];
}

/** The GST number of a firm: state code, PAN, "1Z" and the check character. */
export const gstinOf = (stateCode: string, pan: string) => withCheck(`${stateCode}${pan}1Z`);

/** Whether the check character at the end fits the rest. */
export const isGstinSound = (gstin: string) =>
  /^\d\d[A-Z]{5}\d{4}[A-Z][1-9A-Z]Z[0-9A-Z]$/.test(gstin) && withCheck(gstin.slice(0, 14)) === gstin;

/** Whoever types one has the paper at hand, and nobody later has. */
export const gstinDoubts = (gstin: string | null, before: unknown) =>
  gstin === null || gstin === before || isGstinSound(gstin)
    ? []
    : [`GSTIN ${gstin} may be mistyped: its characters do not fit together`];

/** The state in which a firm is registered, by the first two digits of its GSTIN, also where the rest is mistyped; else what is known. */
export const stateOfFirm = (gstin: string | null, known: string | null) => gstStates[(gstin ?? '').slice(0, 2)] ?? known;
