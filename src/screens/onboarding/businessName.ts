// Vowel signs and joiners are part of the words of Indian scripts.
const WORDS = /[\p{L}\p{M}\u200c\u200d]+|\p{N}+/gu;

/** "m.k. medicos" as "M K Medicos". */
export const titleOfBusiness = (name: string) =>
  (name.toLowerCase().replace(/['’]/g, '').match(WORDS) ?? [])
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ');
