import { createRequire } from 'node:module';

import { greyPicture } from './png.ts';

type Matrix = { size: number; data: Uint8Array };
const { create } = createRequire(import.meta.url)('qrcode') as { create: (text: string) => { modules: Matrix } };

const [SCALE, MARGIN] = [6, 3];

/** A text as a QR code, as the data address of a PNG picture. */
export function qrPicture(text: string): string {
  const { size, data } = create(text).modules;
  const width = (size + 2 * MARGIN) * SCALE;
  const isDark = (x: number, y: number) => x >= 0 && y >= 0 && x < size && y < size && data[y * size + x] === 1;
  const module = (pixel: number) => Math.floor(pixel / SCALE) - MARGIN;
  return greyPicture(width, width, (x, y) => (isDark(module(x), module(y)) ? 0 : 255));
}
