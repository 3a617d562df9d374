import { writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';

import { findBrowser } from '../../scripts/lib/browser';
import { expect, test } from '../fixtures';

const CODE = '8901030865275';
const BARS =
  '10100010110100111001100101001110100001000110101010100100010100001001110110110010001001001110101';

/** A film for the browser's fake camera: the barcode of CODE, black on white, in YUV. */
function writeFilm() {
  const [width, height, barWidth] = [640, 480, 4];
  const brightness = Buffer.alloc(width * height, 235);
  const left = (width - BARS.length * barWidth) / 2;
  for (let row = 120; row < 360; row++) {
    BARS.split('').forEach((bar, index) => {
      const start = row * width + left + index * barWidth;
      if (bar === '1') brightness.fill(16, start, start + barWidth);
    });
  }
  const frame = Buffer.concat([Buffer.from('FRAME\n'), brightness, Buffer.alloc((width * height) / 2, 128)]);
  const film = path.join(tmpdir(), `barcode-${process.pid}.y4m`);
  writeFileSync(
    film,
    Buffer.concat([Buffer.from(`YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420jpeg\n`), frame, frame]),
  );
  return film;
}

test.use({
  permissions: ['camera'],
  launchOptions: {
    executablePath: findBrowser(),
    args: [
      '--use-fake-ui-for-media-stream',
      '--use-fake-device-for-media-stream',
      `--use-file-for-fake-video-capture=${writeFilm()}`,
    ],
  },
});

test('the camera reads a barcode without asking any other server', async ({ page, baseURL }) => {
  const foreign: string[] = [];
  await page.route(
    (url) => url.origin !== new URL(baseURL ?? '').origin,
    (route) => {
      foreign.push(route.request().url());
      return route.abort();
    },
  );
  await page.goto('/#scanner');
  await page.getByRole('button', { name: 'Product barcode' }).click();
  await page.getByRole('button', { name: 'Tap to Scan' }).click();
  await expect(page.getByText(`Codes: ean13 ${CODE}`, { exact: true })).toBeVisible({ timeout: 15_000 });
  expect(foreign).toEqual([]);
});
