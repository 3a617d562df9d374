type Point = [x: number, y: number];
export type Stroke = Point[];

/** As a path of SVG. A tap leaves a dot. */
export const pathOf = ([[x, y], ...rest]: Stroke) =>
  `M${x} ${y}${rest.length === 0 ? 'l0.1 0' : rest.map(([nextX, nextY]) => `L${nextX} ${nextY}`).join('')}`;

/** The phone is held a quarter turn anticlockwise while one signs; the picture has to come out upright. */
export const upright = (strokes: Stroke[], canvasWidth: number): Stroke[] =>
  strokes.map((stroke) => stroke.map(([x, y]) => [y, canvasWidth - x]));
