import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';

import type { Records } from '../records.ts';

/** Phones draw no SVG pictures here, so all are PNG files, each under its own name. */
const pictures = path.join(import.meta.dirname, 'pictures');
export const addressOf = (name: string) => `practice-file:${name}`;

export function addPictures(records: Records, business_id: number) {
  for (const file of readdirSync(pictures)) {
    const content = readFileSync(path.join(pictures, file));
    records.insert('files', { file_key: path.parse(file).name, business_id, media_type: 'image/png', content });
  }
}

const promotion = (name: string, title: string, app_deeplink: string) => ({
  image_url: addressOf(`banner-${name}`),
  title,
  app_deeplink,
});

/** The second leads to the desktop application: the More menu shows it as well. Phones draw no SVG pictures here. */
export const promotions = [
  promotion('bill-scan', 'Purchase bill in hand? Take its picture', 'orvanta://purchase/add-scan'),
  promotion('desktop', 'The same shop on a larger screen', 'orvanta://home/desktop-app'),
  promotion('sale-bill', 'A queue at the counter? Scan, add, share', 'orvanta://sale/add'),
];

export const trivias = [
  {
    image_url: addressOf('trivia-expiry'),
    title: 'First expiry, first out',
    app_deeplink: 'orvanta://stock/add',
  },
  {
    image_url: addressOf('trivia-dues'),
    title: 'Dues at a glance',
    app_deeplink: 'orvanta://sale/add',
  },
];

const DAY = 24 * 60 * 60 * 1000;
const daysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString();

export const blogs = () => [
  {
    title: 'Keeping insulin cold through an Indian summer',
    image_url: addressOf('article-cold'),
    created_on: daysAgo(2),
    read_time: 4,
    source: 'Counter Notes',
    deep_link: 'orvanta://helpandsupport',
  },
  {
    title: 'Five checks before you accept a purchase bill',
    image_url: addressOf('article-checks'),
    created_on: daysAgo(9),
    read_time: 6,
    source: 'Counter Notes',
    deep_link: 'orvanta://purchase/view',
  },
  {
    title: 'What to do with strips that expire next month',
    image_url: addressOf('article-strips'),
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

const video = (id: string, name: string, description: string, views: string, days: number, time_passed: string) => ({
  id,
  description,
  thumbnail: addressOf(`video-${name}`),
  views,
  publish_date: daysAgo(days),
  time_passed,
});

export const videos = () => [
  video('practice-06', 'billing', 'How to bill a customer in ten seconds', '12K views', 9, '9 days ago'),
  video('practice-07', 'stock', 'Your stock without paper: racks, batches and expiries', '8.4K views', 48, '1 month ago'),
  video('practice-08', 'dues', 'How to collect dues politely', '3.1K views', 210, '7 months ago'),
];
