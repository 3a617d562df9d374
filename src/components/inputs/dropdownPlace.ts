export const LIST_ROW_HEIGHT = 48;
const HIGHEST_LIST = 200;
const BORDERS = 2;

type Span = { top: number; bottom: number };

/** The list lies right below its button, or as far up as it takes to reach all its rows. */
export function placeList(button: Span, rowCount: number, free: Span) {
  const height = Math.min(HIGHEST_LIST, rowCount * LIST_ROW_HEIGHT + BORDERS);
  return { height, top: Math.max(free.top, Math.min(button.bottom + 1, free.bottom - height)) };
}
