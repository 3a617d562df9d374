import { greyPicture } from '../png.ts';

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

/** A small grey picture of the shapes. */
const draw = (shapes: Shape[]) =>
  greyPicture(SIZE, SIZE, (x, y) => {
    const corners = [[0.25, 0.25], [0.75, 0.25], [0.25, 0.75], [0.75, 0.75]];
    return 255 - 45 * corners.filter(([dx, dy]) => shapes.some((shape) => shape(x + dx, y + dy))).length;
  });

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
