import { crc32, deflateSync } from 'node:zlib';

const SIZE = 64;
type Shape = (x: number, y: number) => boolean;

const box = (left: number, top: number, right: number, bottom: number, corner: number): Shape => (x, y) => {
  const dx = Math.max(left + corner - x, x - right + corner, 0);
  const dy = Math.max(top + corner - y, y - bottom + corner, 0);
  return Math.hypot(dx, dy) <= corner;
};
const outline = (left: number, top: number, right: number, bottom: number, corner: number): Shape => {
  const outer = box(left, top, right, bottom, corner);
  const inner = box(left + 2, top + 2, right - 2, bottom - 2, corner - 2);
  return (x, y) => outer(x, y) && !inner(x, y);
};
const dot = (centreX: number, centreY: number): Shape => (x, y) => Math.hypot(x - centreX, y - centreY) <= 4;

const part = (type: string, data: Buffer) => {
  const body = Buffer.concat([Buffer.from(type), data]);
  const length = Buffer.alloc(4);
  length.writeUInt32BE(data.length);
  const check = Buffer.alloc(4);
  check.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, check]);
};

/** A small grey picture of the shapes. PNG, because phones draw no SVG pictures. */
function draw(shapes: Shape[]) {
  const rows = Buffer.alloc((SIZE + 1) * SIZE);
  for (let y = 0; y < SIZE; y++) {
    for (let x = 0; x < SIZE; x++) {
      let covered = 0;
      for (const [dx, dy] of [[0.25, 0.25], [0.75, 0.25], [0.25, 0.75], [0.75, 0.75]]) {
        if (shapes.some((shape) => shape(x + dx, y + dy))) covered++;
      }
      rows[y * (SIZE + 1) + 1 + x] = 255 - covered * 45;
    }
  }
  const header = Buffer.alloc(13);
  header.writeUInt32BE(SIZE, 0);
  header.writeUInt32BE(SIZE, 4);
  header[8] = 8; // bits for each grey value
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  const png = [signature, part('IHDR', header), part('IDAT', deflateSync(rows)), part('IEND', Buffer.alloc(0))];
  return `data:image/png;base64,${Buffer.concat(png).toString('base64')}`;
}

const strip = draw([
  outline(6, 16, 58, 48, 6),
  ...[18, 32, 46].flatMap((x) => [dot(x, 25), dot(x, 39)]),
]);
const bottle = draw([outline(18, 20, 46, 58, 6), box(24, 8, 40, 18, 2), box(24, 34, 40, 46, 2)]);
const tube = draw([outline(20, 6, 44, 46, 4), box(27, 48, 37, 56, 2)]);

const pictures: Record<string, string> = {
  Tablet: strip, Capsule: strip, 'Soft Gelatin Capsule': strip,
  Syrup: bottle, Suspension: bottle, 'Dry Syrup': bottle, Liquid: bottle, Lotion: bottle,
  Cream: tube, Ointment: tube, Gel: tube,
};

export const packPicture = (form: string) => pictures[form] ?? '';
