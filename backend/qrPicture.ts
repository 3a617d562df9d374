import { createRequire } from 'node:module';
import { crc32, deflateSync } from 'node:zlib';

type Matrix = { size: number; data: Uint8Array };
const { create } = createRequire(import.meta.url)('qrcode') as { create: (text: string) => { modules: Matrix } };

const [SCALE, MARGIN] = [6, 3];

function chunk(type: string, content: Buffer) {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), content]);
  const [length, check] = [Buffer.alloc(4), Buffer.alloc(4)];
  length.writeUInt32BE(content.length);
  check.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, check]);
}

/** A text as a QR code, as the data address of a PNG picture. */
export function qrPicture(text: string): string {
  const { size, data } = create(text).modules;
  const width = (size + 2 * MARGIN) * SCALE;
  const isDark = (x: number, y: number) => x >= 0 && y >= 0 && x < size && y < size && data[y * size + x] === 1;
  const pixels = Buffer.alloc((width + 1) * width, 255);
  for (let y = 0; y < width; y++) {
    pixels[y * (width + 1)] = 0; // the line is not filtered
    for (let x = 0; x < width; x++) {
      if (isDark(Math.floor(x / SCALE) - MARGIN, Math.floor(y / SCALE) - MARGIN)) pixels[y * (width + 1) + x + 1] = 0;
    }
  }
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(width, 4);
  header[8] = 8; // bits of grey
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  const png = [signature, chunk('IHDR', header), chunk('IDAT', deflateSync(pixels)), chunk('IEND', Buffer.alloc(0))];
  return `data:image/png;base64,${Buffer.concat(png).toString('base64')}`;
}
