/** HSN codes with their GST rate in percent, as of 22 September 2025; a code is a text, since some begin with 0. */
export const hsnCodes: Record<string, number> = {
  '04021010': 5, '04090000': 0, '17029050': 5, '19011010': 5, '21069099': 5, '22029920': 5,
  '29362700': 18, '30012091': 5, '30021290': 5, '30024111': 5, '30039011': 5, '30041010': 5,
  '30041030': 5, '30042019': 5, '30042034': 5, '30042061': 5, '30042064': 5, '30043110': 5,
  '30043200': 5, '30043919': 5, '30044090': 5, '30045010': 5, '30045039': 5, '30049011': 5,
  '30049022': 5, '30049029': 5, '30049031': 5, '30049039': 5, '30049049': 5, '30049057': 5,
  '30049063': 5, '30049069': 5, '30049072': 5, '30049079': 5, '30049087': 5, '30049099': 5,
  '30051020': 5, '30059040': 5, '30066010': 0, '30067000': 5, '33049910': 18, '33051090': 5,
  '33061020': 5, '33069000': 18, '34011190': 5, '38089400': 18, '38221990': 5, '40141010': 0,
  '40151900': 18, '71023100': 0.25, '71081300': 3, '90183100': 5, '90189019': 5, '90192010': 5,
  '90251110': 5, '96190010': 0, '96190030': 5,
  // What expenses pay for: paper, accounts, telephone, repairs.
  '48025690': 18, '998221': 18, '998422': 18, '998719': 18,
};

/** The rate that most of the goods have, of two as frequent the higher one. */
function usualRate(rates: number[]) {
  const timesOf = (rate: number) => rates.filter((other) => other === rate).length;
  return rates.toSorted((one, other) => timesOf(other) - timesOf(one) || other - one)[0];
}

/** Small shops bill under the first 2, 4 or 6 digits of a code. */
export function shortHsnCodes(): [hsn_code: string, hsn_gst_rate: number][] {
  const codes = Object.keys(hsnCodes);
  const shorter = new Set([2, 4, 6].flatMap((length) => codes.map((code) => code.slice(0, length))));
  return Array.from(shorter)
    .filter((short) => !(short in hsnCodes))
    .map((short) => [short, usualRate(codes.filter((code) => code.startsWith(short)).map((code) => hsnCodes[code]))]);
}
