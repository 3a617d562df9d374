/*
 * Makes the HTML page of a poster by filling the placeholders of one fixed page. `posterPage`
 * gathers the values: it picks the price, works out the discount, falls back on defaults, escapes
 * the texts and fills the template's drawing with the colours. The page comes out as a small
 * preview, 1080 × 0.22 = 237.6 wide; `fullSizePage` then rewrites its styles for the download.
 * Nothing is kept between calls, so equal input gives an equal page, which lets callers compare
 * pages as plain text.
 */
import type { Product } from '@/api/stock';
import type { PosterTemplate } from '@/api/promotion';
import { isRetailer } from '@/store/business';
import { readAmount, roundOffDecimals, type Amount } from '@/core/values';

/**
 * The order counts. The first of each list stands in wherever a template has no colour, and the
 * colour drawer picks its starting pair by position, so moving an entry changes posters nobody has
 * coloured.
 */
export const primaryColorRawList = ['#081A2A', '#171717', '#571994', '#1B1994', '#5F0F40', '#134F56', '#093E75'];
export const secondaryColorRawList = ['#DA0012', '#FF9410', '#FF5C00', '#A10085', '#00C6B2', '#76CD60', '#BF7B08'];

/**
 * The currency sign as a drawing, so it doesn't depend on a font. Colour and size go into the
 * attributes as they are, so pass constants only, never typed text.
 */
const rupee = (color: string, size: string) =>
  `<svg viewBox="0 0 169.76 250.39" style="${size}" fill="${color}" stroke="${color}" stroke-width="3"><path d="M0 0h169.8l-15 28h-43c8 9 13 20 15 32h43l-15 28h-28c-6 36-38 60-82 63l94 99H101L8 148v-26h24c32 0 54-12 61-34H0l15-28h78C86 41 68 28 38 28H0z"/></svg>`;

/**
 * The page of every poster, 1080 × 1920. The download looks for its zoom and its round corners by their exact texts.
 * Only `$$template_background$$` and `$$mrp_content$$` take code.
 */
export const cnsPromotionTemplates = {
  base_html: `<!doctype html>
<html lang="en"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<link rel="stylesheet" href="https://fonts.googleapis.com/css2?family=Poppins:ital,wght@0,100..900;1,100..900&amp;display=swap">
<style>
*{box-sizing:border-box}
body{margin:0;background:#fff;font-family:Poppins,sans-serif}
img[src=""]{display:none}
#poster{position:relative;width:1080px;height:1920px;margin:0 auto;overflow:hidden;background:#fff;border-radius: 10px;box-shadow:0 0 20px #c8c8c8;zoom:0.22}
.band{position:absolute;top:0;left:0;z-index:2}
.ribbon{position:absolute;top:79px;left:-18px;z-index:3;width:440px;color:#fff;font-weight:bold;font-size:45px;line-height:75px;text-align:center;transform:rotate(330deg)}
.business{position:absolute;top:0;right:0;z-index:2;max-width:321px;max-height:167px;padding:40px 40px 0 0}
.product{position:absolute;top:160px;left:0;width:1080px;height:780px;display:flex;align-items:center;justify-content:center}
.product img{min-height:60%;max-width:90%;max-height:90%;object-fit:contain}
.lower{position:absolute;bottom:0;left:0;width:1080px;height:1161px;border-bottom-left-radius: 10px;border-bottom-right-radius: 10px;overflow:hidden}
.lower>svg{position:absolute;top:0;left:0;border-bottom-left-radius: 10px;border-bottom-right-radius: 10px;}
.price{position:absolute;top:268px;left:90px;z-index:2;min-width:305px;color:#fff;text-align:center}
.offer{font-weight:bold;font-size:68px;line-height:68px}
.offer span{margin-left:-5px}
.mrp{font-size:34px;line-height:51px}
.mrp b{color:#000;text-decoration:line-through}
.texts{position:absolute;top:520px;left:0;width:1080px;z-index:1;color:#fff;text-align:center;overflow-wrap:anywhere}
.name{padding:0 40px 15px;font-weight:600;font-size:56px;line-height:84px}
.company{padding:0 40px 53px;font-weight:500;font-size:40px;line-height:60px}
.text{min-height:147px;padding:0 40px 40px;font-weight:600;font-size:47px;line-height:1.33}
.shop{height:132px;padding:26px 40px;overflow:hidden;background:$$secondary_color$$;font-weight:600;font-size:53px;line-height:80px;text-transform:uppercase;white-space:nowrap;text-overflow:ellipsis}
.long{padding-top:22px;font-size:36px;line-height:44px;white-space:normal}
.credit{margin-top:42px;font-weight:500;font-size:40px;line-height:60px;opacity:.5}
</style></head><body>
<div id="poster">
<svg class="band" xmlns="http://www.w3.org/2000/svg" width="502" height="315"><rect x="-92.1973" y="229.26" width="628.91" height="98.9953" transform="rotate(-30 -92.1973 229.26)" fill="$$secondary_color$$"/></svg>
<div class="ribbon">$$ribbon_text$$</div>
<img class="business" alt="" src="$$business_image_url$$">
<div class="product"><img alt="" src="$$medicine_image_url$$"></div>
<div class="lower">
<div class="price" style="display:$$price_display$$"><div class="offer">${rupee('#fff', 'width:32px')}&nbsp;<span>$$discounted_price$$</span></div>
<div class="mrp">$$medicine_mrp_label$$ $$mrp_content$$</div></div>
$$template_background$$
<div class="texts"><div class="name">$$medicine_name$$</div><div class="company">$$medicine_company_name$$</div><div class="text">$$offer_description$$</div>
<div class="shop $$shop_size$$">$$business_name$$</div><div class="credit">Designed in Orvanta Pharmacy App</div></div>
</div></div></body></html>`,
};

/**
 * Anything but a string or a number, such as null or undefined, becomes an empty text, while 0
 * stays `0`. Quotes are replaced too, because values also land in attributes: `"` becomes `&#34;`.
 * All characters are handled in one pass, so the `&` of a finished replacement isn't escaped
 * again.
 */
const escaped = (value: unknown) =>
  (typeof value === 'string' || typeof value === 'number' ? String(value) : '').replace(
    /[&<>"']/g,
    (character) => `&#${character.charCodeAt(0)};`,
  );

/** In one pass: what is filled in can itself look like a place to be filled. */
const fill = (page: string, values: Record<string, string>) =>
  page.replace(/\$\$(\w+)\$\$/g, (_, name: string) => values[name] ?? '');

/** With a longer name there is no room for the company. */
const LONGEST_NAME = 25;
/** A longer one takes two lines of smaller letters. */
const LONGEST_SHOP_NAME = 25;

/**
 * Without a logo the poster takes the picture of the medicine's company. If that is missing too,
 * the image has an empty `src` and the stylesheet hides it.
 */
type PosterOwner = {
  business: { business_type_id: number; business_name?: string };
  /** The logo on the business's invoices. */
  logo?: string | null;
};

/**
 * The first price that reads as an amount other than 0 wins. A retailer's poster skips
 * `price_to_retailer`, any other tries it first. The price is returned as it was given, so `55.50`
 * keeps its last zero, and the result is undefined if none counts.
 */
const priceOf = ({ mrp, stock_mrp, price_to_retailer }: Product & { stock_mrp?: Amount }, isRetail: boolean) =>
  [isRetail ? undefined : price_to_retailer, mrp, stock_mrp].find((price) => readAmount(price ?? null));

function priceTexts(price: Amount, typedDiscount: Amount): Record<string, string> {
  // The block is hidden, and the names left out here are filled with empty text.
  if (!readAmount(price)) return { price_display: 'none' };
  // An empty field means the usual ten percent, but a typed `0` means no discount, so testing for
  // a falsy value wouldn't do.
  const isTyped = typedDiscount !== undefined && typedDiscount !== null && typedDiscount !== '';
  // A text that isn't a number ends up as 0, and the full price is shown with `only`.
  const discount = isTyped ? roundOffDecimals(typedDiscount) || 0 : 10;
  if (discount === 0) return { price_display: 'block', discounted_price: escaped(price), medicine_mrp_label: 'only' };
  // A price of 55.50 less 10 percent is 90 × 55.5 × 0.01 = 49.95. The result is rounded, since the
  // product can carry stray decimals, and the old price follows struck through.
  return {
    price_display: 'block',
    discounted_price: String(roundOffDecimals((100 - discount) * readAmount(price) * 0.01)),
    medicine_mrp_label: 'MRP',
    mrp_content: `${rupee('#000', 'width:6px;margin-left:5px')}<b>${escaped(price)}</b>`,
  };
}

/** The poster of a product as a page. Every text and address is escaped; only the template's drawing is code. */
export function posterPage(template: PosterTemplate, product: Product, { business, logo }: PosterOwner): string {
  // The default lets the length be read when there is no name.
  const { medicine_name = '', medicine_company_name, medicine_company_image_url } = product;
  const colors = {
    primary_color: escaped(template.primary_color || primaryColorRawList[0]),
    secondary_color: escaped(template.secondary_color || secondaryColorRawList[0]),
  };
  // The drawing is filled on its own first, because the outer pass doesn't look into what it
  // inserts. It gets the colours only; any other placeholder in it becomes empty. Lengths are
  // taken before escaping, so an `&` counts as one character and not as the five of `&#38;`. The
  // class `long` fits two lines into the shop's band: 22 of padding and 2 × 44 make 110 of its
  // 132.
  return fill(cnsPromotionTemplates.base_html, {
    ...colors,
    ...priceTexts(priceOf(product, isRetailer(business)), template.discount),
    template_background: fill(template.template_background ?? '', colors),
    medicine_name: escaped(medicine_name),
    medicine_company_name: medicine_name.length <= LONGEST_NAME ? escaped(medicine_company_name) : '',
    medicine_image_url: escaped(product.front_medicine_image_url),
    offer_description: escaped(template.offer_description || 'Get Flat 10% Discount'),
    ribbon_text: escaped(template.ribbon || 'Limited Offer'),
    business_image_url: escaped(logo || medicine_company_image_url),
    business_name: escaped(business.business_name),
    shop_size: (business.business_name ?? '').length > LONGEST_SHOP_NAME ? 'long' : '',
  });
}

/** The poster as large as it is printed, with the corners of a sheet of paper. */
export const fullSizePage = (page: string) =>
  page
    .replace('border-radius: 10px;', '')
    .replaceAll('border-bottom-left-radius: 10px;', '')
    .replaceAll('border-bottom-right-radius: 10px;', '')
    .replace('zoom:0.22', 'zoom:1.0');
