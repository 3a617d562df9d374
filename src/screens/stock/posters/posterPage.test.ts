/*
 * Checks the poster's page as text: which price it shows, how typed texts are escaped, when the
 * company gives way, and what changes at full size. The cases spread small changes over one shared
 * template, product and owner, so each shows the effect of a single difference.
 */
import { cnsPromotionTemplates, fullSizePage, posterPage } from './posterPage';

const template = {
  ad_template_id: 1,
  template_name: 'Wave',
  template_thumbnail_url: '',
  template_background: '<svg id="drawing" fill="$$primary_color$$" stroke="$$secondary_color$$"></svg>',
};
/**
 * The two prices differ, so a result tells which one was used. The name has 23 characters, which
 * leaves room for the company.
 */
const product = {
  medicine_id: 7,
  medicine_name: 'KELVOMUNE 500MG CAPSULE',
  medicine_company_name: 'Suryodaya',
  mrp: 100,
  price_to_retailer: 80,
  front_medicine_image_url: 'https://x/front.png',
};
const owner = { business: { business_type_id: 1, business_name: 'Corner Medicals' }, logo: '' };

/**
 * Cuts everything up to the body, so that styles don't count as text, then turns tags and runs of
 * space into blanks. The currency sign is a drawing and vanishes with them, hence `90 MRP 100`.
 */
const textOf = (page: string) =>
  page
    .replace(/^[\s\S]*<body>/, '')
    .replace(/<[^>]*>/g, ' ')
    .replace(/&nbsp;|\s+/g, ' ')
    .trim();

// An absent discount means ten percent, but a typed `0` or `abc` means none. Business type 2
// starts from 80 instead of 100, and 80 less ten percent is 72. The shelf price keeps its typed
// form, `55.50`.
test.each([
  ['the usual ten percent', {}, product, owner, '90 MRP 100'],
  ['a typed discount', { discount: '12.346' }, product, owner, '87.65 MRP 100'],
  ['no discount', { discount: '0' }, product, owner, '100 only'],
  ['a text that is none', { discount: 'abc' }, product, owner, '100 only'],
  ['a distributor', {}, product, { ...owner, business: { business_type_id: 2 } }, '72 MRP 80'],
  ['the price on the shelf', {}, { ...product, mrp: 0, stock_mrp: '55.50' }, owner, '49.95 MRP 55.50'],
])('the price: %s', (_, contents, item, whose, price) => {
  expect(textOf(posterPage({ ...template, ...contents }, item, whose))).toContain(price);
});

test('what is typed stays a text, whatever it looks like, and nothing is left to be filled', () => {
  const awkward = `$& $$business_name$$ </div><script>alert(1)</script>"'`;
  const page = posterPage(
    { ...template, ribbon: awkward, offer_description: awkward, primary_color: '"><script>' },
    { ...product, medicine_name: awkward, front_medicine_image_url: '"onerror="x' },
    { business: { business_type_id: 1, business_name: awkward }, logo: '"><script>' },
  );
  expect(page).not.toContain('<script');
  expect(page).not.toContain('"onerror');
  // The placeholder inside the typed text has to survive as it stands, which shows that filled
  // values aren't searched again.
  expect(page).toContain('$&#38; $$business_name$$ &#60;/div&#62;');
  expect(page).toContain('<svg id="drawing"');

  const empty = posterPage({ ...template, template_background: '' }, {}, { business: { business_type_id: 1 } });
  expect(empty).not.toContain('$$');
  expect(empty).toContain('fill="#DA0012"');
  expect(empty).toContain('class="price" style="display:none"');
});

test('a long name takes the room of the company', () => {
  const shown = (medicine_name: string) => textOf(posterPage(template, { ...product, medicine_name }, owner));
  // Both sides of the limit: 25 characters still fit, 26 don't.
  expect(shown('A'.repeat(25))).toContain('Suryodaya');
  expect(shown('A'.repeat(26))).not.toContain('Suryodaya');
});

test('the printed poster is whole: at full size, without round corners', () => {
  const page = fullSizePage(cnsPromotionTemplates.base_html);
  expect(page).toContain('zoom:1.0');
  expect(page).not.toContain('radius: 10px');
});
