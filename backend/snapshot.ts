import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { findBrowser } from '../scripts/lib/browser.ts';
import { findFile } from './files.ts';
import type { Records } from './records.ts';
import { Refusal } from './reply.ts';

/** As the printer of posters sees it; what a page shows beyond is cut off. */
const viewport = { width: 1080, height: 1920 };
/** A picture of a much larger part would fill this machine's memory. */
const LARGEST = 2 * viewport.width * viewport.height;

let fonts: string | undefined;

/** The face that the pages ask a public service for, which a machine without a connection does not reach. */
function ownFonts() {
  const { resolve } = createRequire(import.meta.url);
  const face = (weight: number, name: string) => {
    const file = readFileSync(resolve(`@expo-google-fonts/poppins/${name}/Poppins_${name}.ttf`)).toString('base64');
    return `@font-face{font-family:Poppins;font-weight:${weight};src:url(data:font/ttf;base64,${file})}`;
  };
  fonts ??= [face(500, '500Medium'), face(600, '600SemiBold'), face(700, '700Bold')].join('');
  return fonts;
}

/**
 * Draws a page of the application as a PNG picture, given as Base64. Nothing in it runs, and of all that it names only
 * the pictures kept here are shown: others could be pages that just this machine may open.
 */
export async function drawSnapshot(records: Records, html: string): Promise<string> {
  const executablePath = findBrowser();
  if (!executablePath) throw new Refusal('Pictures cannot be drawn here: there is no browser on this machine');
  const { chromium } = await import('@playwright/test');
  // Below, requests for pictures are answered before they leave. Whatever else the browser asks for by itself, as what a
  // page wants fetched ahead, ends at a proxy that does not exist; the last word is for this machine's own addresses.
  const browser = await chromium.launch({ executablePath, proxy: { server: 'http://127.0.0.1:1', bypass: '<-loopback>' } });
  try {
    const page = await browser.newPage({ viewport, javaScriptEnabled: false });
    await page.route(
      ({ protocol }) => protocol !== 'data:',
      (route, request) => {
        const key = /^\/files\/([\w.-]+)$/.exec(new URL(request.url()).pathname)?.[1];
        const file = key && request.resourceType() === 'image' ? findFile(records, key) : undefined;
        return file ? route.fulfill({ contentType: file.media_type, body: Buffer.from(file.content) }) : route.abort();
      },
    );
    await page.setContent(
      html.replace('</head>', () => `<style>${ownFonts()}</style></head>`),
      { waitUntil: 'load' },
    );
    const poster = page.locator('body > *').first();
    const size = (await poster.count()) > 0 ? await poster.boundingBox() : null;
    if (size && size.width * size.height > LARGEST) throw new Refusal('The page is too large for a picture');
    const picture = size ? await poster.screenshot() : await page.screenshot();
    return picture.toString('base64');
  } finally {
    await browser.close();
  }
}
