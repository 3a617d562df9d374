/** Texts of records that a state holds; they never change, so a text holds as long as its record lives. */
const recordTexts = new WeakMap<object, string>();

function recordText(record: unknown) {
  if (typeof record !== 'object' || !record || !Object.isFrozen(record)) return valueText(record);
  let text = recordTexts.get(record);
  if (text === undefined) {
    text = JSON.stringify(record);
    recordTexts.set(record, text);
  }
  return text;
}

function valueText(value: unknown): string | undefined {
  if (typeof value !== 'object' || !value || 'toJSON' in value) return JSON.stringify(value) as string | undefined;
  if (!Array.isArray(value)) return `{${membersText(value)}}`;
  let items = '';
  // Put together piece by piece, it is copied once, when it is sent. `join` would copy it at each level.
  for (const item of value as unknown[]) items += `${items && ','}${recordText(item) ?? 'null'}`;
  return `[${items}]`;
}

/**
 * What `JSON.stringify` writes between the braces. But of a long bill, which is sent as a draft with every change, only
 * the lines that are new since the last time are turned into text: all of them would hold up the next key stroke.
 */
export function membersText(request: object) {
  let members = '';
  for (const [name, member] of Object.entries(request)) {
    const text = valueText(member);
    if (text !== undefined) members += `${members && ','}${JSON.stringify(name)}:${text}`;
  }
  return members;
}
