/** Texts of the records below; states never change, so a text holds as long as its record lives. */
const recordTexts = new WeakMap<object, string>();

const textInText = (value: unknown) => {
  const json = JSON.stringify(value) as string | undefined;
  return json && JSON.stringify(json).slice(1, -1);
};

/**
 * A line of a bill carries all batches of its product for its editor, which loads them anew: in a long bill they would be
 * megabytes with every change.
 */
function withoutBatches(record: object) {
  if (!('batches' in record)) return record;
  const { batches: _batches, ...kept } = record;
  return kept;
}

/**
 * The JSON text of a slice's state, escaped for its place inside another JSON text. Only records that are new
 * since the last time are turned into text: one changed line of a long bill costs one line. It yields after
 * each record, so that the caller can let the screen draw in between.
 */
export function* stateText(value: unknown, depth = 2): Generator<undefined, string | undefined> {
  if (typeof value !== 'object' || value === null) return textInText(value);
  if (depth > 0 && Array.isArray(value)) {
    let items = '';
    for (const item of value) items += `${items && ','}${(yield* stateText(item, depth - 1)) ?? 'null'}`;
    return `[${items}]`;
  }
  if (depth > 0 && !('toJSON' in value)) {
    let members = '';
    for (const [name, member] of Object.entries(value)) {
      const text = yield* stateText(member, depth - 1);
      if (text !== undefined) members += `${members && ','}${textInText(name)}:${text}`;
    }
    return `{${members}}`;
  }
  let text = recordTexts.get(value);
  if (text === undefined) {
    text = textInText(withoutBatches(value));
    if (text !== undefined) recordTexts.set(value, text);
    yield;
  }
  return text;
}

/** The item's text: an object whose members are the slices' keys, each holding its state's own JSON text. */
export function joinTexts(texts: Record<string, string>) {
  let members = '';
  for (const [key, text] of Object.entries(texts)) members += `${members && ','}"${key}":"${text}"`;
  return `{${members}}`;
}

/**
 * The texts that `joinTexts` joined. Within them every quote is escaped, so `":"` and `","` stand only
 * between them. Parsing the whole and escaping it anew would double the time that a start takes with a large
 * state.
 */
export function splitTexts(item: string) {
  const texts: Record<string, string> = {};
  const parts = item.split('":"');
  parts.forEach((part, at) => {
    if (at === 0) return;
    const before = parts[at - 1];
    const key = before.slice(before.lastIndexOf('"') + 1);
    texts[key] = part.slice(0, at < parts.length - 1 ? part.lastIndexOf('","') : -2);
  });
  return texts;
}
