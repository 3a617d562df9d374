/** HSN codes with their GST rate in percent; a code is a text, since some begin with 0. */
export const hsnCodes: Record<string, number> = {
  '04021010': 5, '04090000': 0, '17029050': 18, '19011010': 18, '21069099': 18, '22029920': 12,
  '29362700': 18, '30012091': 12, '30021290': 12, '30024111': 5, '30039011': 12, '30041010': 12,
  '30041030': 12, '30042019': 12, '30042034': 12, '30042061': 12, '30042064': 12, '30043110': 5,
  '30043200': 12, '30043919': 12, '30044090': 12, '30045010': 12, '30045039': 12, '30049011': 12,
  '30049022': 12, '30049029': 12, '30049031': 12, '30049039': 12, '30049049': 12, '30049057': 12,
  '30049063': 12, '30049069': 12, '30049072': 12, '30049079': 12, '30049087': 12, '30049099': 12,
  '30051020': 12, '30059040': 12, '30066010': 0, '30067000': 12, '33049910': 18, '33051090': 18,
  '33061020': 18, '33069000': 18, '34011190': 18, '38089400': 18, '38221990': 12, '40141010': 0,
  '40151900': 18, '71023100': 0.25, '71081300': 3, '90183100': 12, '90189019': 12, '90192010': 12,
  '90251110': 18, '96190010': 0, '96190030': 12,
  // What expenses pay for: paper, accounts, telephone, repairs.
  '48025690': 12, '998221': 18, '998422': 18, '998719': 18,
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
