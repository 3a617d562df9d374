/** What was typed may hold "<" and "&": it stands in a page only through this. */
export const escaped = (value: string | number | null | undefined) =>
  String(value ?? '').replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

/** "1 unit", "5 units". */
export const counted = (count: number, one: string) => `${count} ${one}${count === 1 ? '' : 's'}`;
/** "1 pack, 3 units", without those of which there are none. */
export const goodsText = (packs: number, units: number, between = ', ') =>
  [packs > 0 ? counted(packs, 'pack') : [], units > 0 ? counted(units, 'unit') : []].flat().join(between);

/** With Indian grouping and two decimals: "12,45,863.50". */
export const grouped = (amount: number, decimals = 2) =>
  amount.toLocaleString('en-IN', { minimumFractionDigits: decimals, maximumFractionDigits: decimals });

/** A discount that was typed in rupees is a percentage with more digits than anybody wants. */
export const percentText = (percent: number) => `${Math.round(percent * 100) / 100}%`;

/** "2026-12-05" as "05-12-2026". */
export const dayText = (day: string | null | undefined) => (day ? day.slice(0, 10).split('-').reverse().join('-') : '-');

/** "2027-05-01" as "05/27". */
export const expiryText = (day: string) => `${day.slice(5, 7)}/${day.slice(2, 4)}`;

const ONES = `Zero One Two Three Four Five Six Seven Eight Nine Ten Eleven Twelve Thirteen Fourteen Fifteen Sixteen
  Seventeen Eighteen Nineteen`.split(/\s+/);
const TENS = '  Twenty Thirty Forty Fifty Sixty Seventy Eighty Ninety'.split(' ');
const STEPS: [number, string][] = [
  [10_000_000, 'Crore'],
  [100_000, 'Lakh'],
  [1000, 'Thousand'],
  [100, 'Hundred'],
];

/** A whole number in the words that are written on Indian bills. */
export function inWords(number: number): string {
  for (const [step, name] of STEPS) {
    if (number < step) continue;
    const rest = number % step;
    return `${inWords(Math.floor(number / step))} ${name}${rest ? ` ${rest < 100 ? 'and ' : ''}${inWords(rest)}` : ''}`;
  }
  if (number < 20) return ONES[number];
  return TENS[Math.floor(number / 10)] + (number % 10 ? ` ${ONES[number % 10]}` : '');
}
