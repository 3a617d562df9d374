/** The line that stands in the place of a changed one. */
const successors = new WeakMap<object, object>();

/** To be told of each change of a bill's lines. */
export function followLines(before: readonly object[], after: readonly object[]) {
  // A changed line is a new object in the place of the old one.
  if (before === after || before.length !== after.length) return;
  after.forEach((line, place) => {
    if (line !== before[place]) successors.set(before[place], line);
  });
}

/**
 * Where a line stands now, or -1. The cards of a long bill are drawn a moment after a change: a press on one of them
 * means the line that it shows, whatever has been deleted above it or changed in it meanwhile.
 */
export function placeOf(lines: readonly object[], shown: object) {
  let line: object | undefined = shown;
  while (line && !lines.includes(line)) line = successors.get(line);
  return line ? lines.indexOf(line) : -1;
}

/** The lines without that one. */
export const withoutLine = <Line extends object>(lines: Line[], shown: Line) => {
  const place = placeOf(lines, shown);
  return lines.filter((_, at) => at !== place);
};
