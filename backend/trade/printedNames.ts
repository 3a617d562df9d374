import type { Records } from '../records.ts';
import { similarityTo } from '../similarity.ts';
import { productsOf } from './products.ts';

/** How distributors shorten the forms on their bills. */
const SHORT = {
  TABLET: 'TAB',
  CAPSULE: 'CAP',
  INJECTION: 'INJ',
  SYRUP: 'SYP',
  SUSPENSION: 'SUSP',
  OINTMENT: 'OINT',
  DROPS: 'DRP',
};
const CANDIDATES = 3;
const LIKE = 0.5;
/** Above this the product is taken for the one that is meant. */
const ALMOST_SURE = 0.75;

export const printedName = (medicine_name: string, pack: number) => {
  const short = Object.entries(SHORT).reduce((name, [form, cut]) => name.replace(` ${form}`, ` ${cut}`), medicine_name);
  return `${short.replace(/ (\d+)MG\b/, '-$1')}${pack > 1 ? ` ${pack}S` : ''}`;
};

/** The name as the catalogue would write it. */
const readName = (printed: string) =>
  Object.entries(SHORT)
    .reduce((name, [form, cut]) => name.replace(new RegExp(` ${cut}\\b`), ` ${form}`), printed.toUpperCase().replace(/-/g, ' '))
    .replace(/\s+\d+['’]?S\b.*$/, '')
    .trim();

/** What each printed name may mean, answered position by position; a name can be there twice. */
export function mappingsOf(records: Records, business_id: number, printedNames: string[]) {
  // Several makers use one name: whose product the business deals in comes first, and the sorting below keeps it there.
  const medicines = records.rows<{ medicine_id: number; medicine_name: string }>(
    `SELECT medicine_id, medicine_name FROM medicines LEFT JOIN (SELECT medicine_id, stock_id FROM stocks WHERE business_id = ?)
     USING (medicine_id) ORDER BY stock_id IS NULL, medicine_id`,
    business_id,
  );
  const answered = new Map<string, object>();
  const find = (csv_medicine_name: string) => {
    const similarity = similarityTo(readName(csv_medicine_name));
    const found = medicines
      .map(({ medicine_id, medicine_name }) => ({ medicine_id, score: similarity(medicine_name) }))
      .filter(({ score }) => score > LIKE)
      .sort((a, b) => b.score - a.score)
      .slice(0, CANDIDATES);
    const mappings = productsOf(
      records,
      business_id,
      found.map(({ medicine_id }) => medicine_id),
    ).map((product) => {
      const { medicine_id, medicine_name, ...rest } = product as typeof product & Record<string, unknown>;
      return {
        value: medicine_id,
        label: medicine_name,
        medicine_id,
        medicine_company_name: rest.medicine_company_name,
        medicine_is_verified: rest.medicine_is_verified,
        front_medicine_image_url: rest.front_medicine_image_url,
        back_medicine_image_url: rest.back_medicine_image_url,
        stock_location: rest.stock_location,
        is_in_stock: rest.is_in_stock,
      };
    });
    const similarityFound = found[0]?.score ?? 0;
    return {
      csv_medicine_name,
      main_mapping: similarityFound >= ALMOST_SURE ? mappings[0] : null,
      mappings,
      close_mapping: similarityFound === 1,
      similarity: Math.round(similarityFound * 100),
    };
  };
  return printedNames.map((name) => {
    const answer = answered.get(name) ?? find(name);
    answered.set(name, answer);
    return answer;
  });
}
