import { companies } from './companies.ts';
import { medicineForms } from './medicineForms.ts';
import { substances } from './substances.ts';

const MAKERS_PER_SUBSTANCE = 14;
/** Makers who sell the same substance under its own name. */
const PLAIN_MAKERS_PER_SUBSTANCE = 2;
const STARTS =
  'Brav Chev Corv Drel Drov Elbr Fenv Flev Gorv Grel Hexv Jolv Kelv Kriv Lurv Melb Morv Nelv Norx Plev Quav Quol Relk Rivx Skel Sorv Strev Telk Trov Ulv Urv Vexl Vorm Welv Wrel Xelv Yorv Yulv Zanv Zulv';
/** How much a pack holds, or what it is called, in place of how strong the medicine is. */
const SIZE = /^(\d+(\.\d+)?(ml|g|pcs|cm)|\D+)$/;
const LINKS = 'a e i o u';
const ENDS = 'bact brin cide dane drix fex gril lene mune nox pram quil rast sone tive vance wyn xil zeta zoq';

/** Numbers from 0 to 1 that come out the same at every run (mulberry32). */
export function repeatableRandom(seed: number) {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/** A code of the range that shops use for themselves, so that it is on no real pack. */
function barcodeOf(index: number) {
  const digits = `29${String(index).padStart(10, '0')}`;
  const sum = Array.from(digits).reduce((total, digit, place) => total + Number(digit) * (place % 2 ? 3 : 1), 0);
  return Number(`${digits}${(10 - (sum % 10)) % 10}`);
}

type CatalogueProduct = {
  medicine_name: string;
  company: string;
  composition: string;
  form: string;
  hsn_code: string;
  prescription_type: string;
  medicine_primary_pack: number;
  mrp: number;
  barcode: number;
  medicine_is_verified: boolean;
};

/**
 * Some 5,000 invented products, each substance under the brands of several makers, and after them the common names by
 * which pharmacies ask for it.
 */
export function makeCatalogue(): CatalogueProduct[] {
  const random = repeatableRandom(20260101);
  const pick = <Item>(items: Item[]) => items[Math.floor(random() * items.length)];
  const brands = new Set<string>();
  const newBrand = () => {
    let brand: string;
    do brand = [STARTS, LINKS, ENDS].map((parts) => pick(parts.split(' '))).join('');
    while (brands.has(brand));
    brands.add(brand);
    return brand;
  };

  const products: CatalogueProduct[] = [];
  const addRange = (line: string, name: string, company: string, priceLevel: number, packs: number[]) => {
    const [substance, prescription_type, hsn_code, forms] = line.split('|');
    for (const entry of forms.split(';')) {
      const [, form, strengths] = /^(\D+) (\S.*=.*)$/.exec(entry) ?? [];
      for (const [strength, price] of strengths.split(' ').map((pair) => pair.split('='))) {
        const usualPack = medicineForms[form] ?? 1;
        const medicine_primary_pack = usualPack === 10 ? pick(packs) : usualPack;
        products.push({
          medicine_name: `${name} ${strength} ${form}`.toUpperCase(),
          company,
          composition: SIZE.test(strength) && form !== 'Injection' ? substance : `${substance} ${strength}`,
          form,
          hsn_code,
          prescription_type,
          medicine_primary_pack,
          mrp: Math.round(Number(price) * priceLevel * (medicine_primary_pack / usualPack) * 20) / 20,
          barcode: barcodeOf(products.length + 1),
          medicine_is_verified: random() < 0.85,
        });
      }
    }
  };

  const lines = substances.trim().split('\n');
  for (const line of lines) {
    const firstMaker = Math.floor(random() * companies.length);
    for (let maker = 0; maker < MAKERS_PER_SUBSTANCE; maker++) {
      const company = companies[(firstMaker + maker * 5) % companies.length];
      const brand = newBrand();
      addRange(line, brand, company, 0.75 + random() * 0.6, [10, 10, 10, 10, 15, 14, 6]);
    }
  }
  lines.forEach((line, index) => {
    const [substance] = line.split('|');
    for (let maker = 0; maker < PLAIN_MAKERS_PER_SUBSTANCE; maker++) {
      // Without a brand to pay for, at the usual price or below it.
      addRange(line, substance, companies[(index * 5 + maker * 17) % companies.length], 1 - maker * 0.15, [10, 10, 15]);
    }
  });
  return products;
}
