import { readFileSync } from 'node:fs';
import path from 'node:path';

import type { Records } from '../records.ts';

/** A picture that needs no file and no outside address. */
export const picture = (width: number, height: number, from: string, to: string, drawing: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}"
      font-family="Poppins, sans-serif" fill="#fff"><defs><linearGradient id="g" x2="1" y2="1">
      <stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>
      <rect width="100%" height="100%" fill="url(#g)"/>${drawing}</svg>`.replace(/\s+/g, ' '),
  )}`;

const banner = (from: string, to: string, title: string, line: string) =>
  picture(
    690, 207, from, to,
    `<circle cx="600" cy="60" r="120" opacity=".12"/><circle cx="560" cy="190" r="70" opacity=".12"/>
     <text x="36" y="98" font-size="38" font-weight="600">${title}</text>
     <text x="36" y="140" font-size="22" opacity=".9">${line}</text>`,
  );

const cover = (from: string, to: string, sign: string) =>
  picture(
    320, 180, from, to,
    `<circle cx="250" cy="40" r="90" opacity=".14"/>
     <text x="160" y="118" font-size="80" text-anchor="middle">${sign}</text>`,
  );

export const logo = (name: string, from: string, to: string) =>
  picture(
    96, 96, from, to,
    `<text x="48" y="62" font-size="40" font-weight="600" text-anchor="middle">${name[0]}</text>`,
  );

const promotion = (name: string, title: string, app_deeplink: string) => ({
  image_url: `practice-file:banner-${name}`,
  title,
  app_deeplink,
});

/** The second leads to the desktop application: the More menu shows it as well. Phones draw no SVG pictures here. */
export const promotions = [
  promotion('bill-scan', 'Purchase bill in hand? Take its picture', 'orvanta://purchase/add-scan'),
  promotion('desktop', 'The same shop on a larger screen', 'orvanta://home/desktop-app'),
  promotion('sale-bill', 'A queue at the counter? Scan, add, share', 'orvanta://sale/add'),
];

export function addBanners(records: Records, business_id: number) {
  for (const { image_url } of promotions) {
    const file_key = image_url.replace('practice-file:', '');
    const file = path.join(import.meta.dirname, 'banners', `${file_key.replace('banner-', '')}.png`);
    records.insert('files', { file_key, business_id, media_type: 'image/png', content: readFileSync(file) });
  }
}

export const trivias = [
  {
    image_url: banner('#7a3fa0', '#c46bb5', 'First expiry, first out', 'See what expires in the next months'),
    app_deeplink: 'orvanta://stock/add',
  },
  {
    image_url: banner('#b3541e', '#e79a3c', 'Dues at a glance', 'Know who owes you before you bill'),
    app_deeplink: 'orvanta://sale/add',
  },
];

const DAY = 24 * 60 * 60 * 1000;
const daysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString();

export const blogs = () => [
  {
    title: 'Keeping insulin cold through an Indian summer',
    image_url: cover('#1f6fb2', '#68b7e8', '❄'),
    created_on: daysAgo(2),
    read_time: 4,
    source: 'Counter Notes',
    deep_link: 'orvanta://home/view',
  },
  {
    title: 'Five checks before you accept a purchase bill',
    image_url: cover('#2b7a4b', '#8ccf7e', '✓'),
    created_on: daysAgo(9),
    read_time: 6,
    source: 'Counter Notes',
    deep_link: 'orvanta://purchase/view',
  },
  {
    title: 'What to do with strips that expire next month',
    image_url: cover('#a8482c', '#f0a35e', '⌛'),
    created_on: daysAgo(23),
    read_time: 3,
    source: 'The Careful Chemist',
    deep_link: 'orvanta://stock/add',
  },
];

/** Invented ids: the player shows that the video does not exist. */
export const videoLinks = {
  view_sales: 'practice-01',
  view_purchase: 'practice-02',
  view_cash_and_bank: 'practice-03',
  import_csv: 'practice-04',
  bill_scan_pdf: 'practice-05',
};
