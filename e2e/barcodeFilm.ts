import { writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';

import { findBrowser } from '../scripts/lib/browser';

const LEFT = ['0001101', '0011001', '0010011', '0111101', '0100011', '0110001', '0101111', '0111011', '0110111', '0001011'];
/** Which of the left digits are drawn the other way round; this tells the first digit. */
const TURNED = ['000000', '001011', '001101', '001110', '010011', '011001', '011100', '010101', '010110', '011010'];

const inverted = (bars: string) => bars.replace(/./g, (bar) => (bar === '1' ? '0' : '1'));
const reversed = (bars: string) => Array.from(bars).reverse().join('');

/** The bars of an EAN-13. */
function barsOf(code: string) {
  const [first, ...digits] = Array.from(code, Number);
  const left = digits
    .slice(0, 6)
    .map((digit, place) => (TURNED[first][place] === '1' ? reversed(inverted(LEFT[digit])) : LEFT[digit]));
  const right = digits.slice(6).map((digit) => inverted(LEFT[digit]));
  return `101${left.join('')}01010${right.join('')}101`;
}

/** A film for the browser's fake camera: the barcode, black on white, in YUV. */
function writeFilm(code: string) {
  const [width, height, barWidth] = [640, 480, 4];
  const bars = barsOf(code);
  const brightness = Buffer.alloc(width * height, 235);
  const left = (width - bars.length * barWidth) / 2;
  for (let row = 120; row < 360; row++) {
    bars.split('').forEach((bar, index) => {
      const start = row * width + left + index * barWidth;
      if (bar === '1') brightness.fill(16, start, start + barWidth);
    });
  }
  const frame = Buffer.concat([Buffer.from('FRAME\n'), brightness, Buffer.alloc((width * height) / 2, 128)]);
  const film = path.join(tmpdir(), `barcode-${code}-${process.pid}.y4m`);
  writeFileSync(film, Buffer.concat([Buffer.from(`YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420jpeg\n`), frame, frame]));
  return film;
}

/** For `test.use`: a browser whose camera sees the barcode. */
export const cameraSeeing = (code: string) => ({
  permissions: ['camera'],
  launchOptions: {
    executablePath: findBrowser(),
    args: [
      '--use-fake-ui-for-media-stream',
      '--use-fake-device-for-media-stream',
      `--use-file-for-fake-video-capture=${writeFilm(code)}`,
    ],
  },
});
