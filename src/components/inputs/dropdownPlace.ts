export const LIST_ROW_HEIGHT = 48;
const BORDERS = 2;
const WHOLE_ROWS = 4;
/** Half a row at the end tells that there are more. */
const ROWS_OF_LONG_LIST = 3.5;

type Span = { top: number; bottom: number };

/** The list lies right below its button, or as far up as it takes to reach all its rows. */
export function placeList(button: Span, rowCount: number, free: Span) {
  const height = (rowCount > WHOLE_ROWS ? ROWS_OF_LONG_LIST : rowCount) * LIST_ROW_HEIGHT + BORDERS;
  return { height, top: Math.max(free.top, Math.min(button.bottom + 1, free.bottom - height)) };
}
