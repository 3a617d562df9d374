/** Records that a JSON text could have brought as they are. Being frozen they stay so, and serve again. */
const copies = new WeakSet<object>();

const keep = <Copy extends object>(copy: Copy) => {
  copies.add(Object.freeze(copy));
  return copy;
};

function copyOf(value: unknown): unknown {
  if (typeof value === 'number') return Number.isFinite(value) ? value + 0 : null; // + 0: no minus zero
  if (typeof value === 'function' || typeof value === 'symbol') return undefined;
  if (typeof value !== 'object' || value === null || copies.has(value)) return value;
  if ('toJSON' in value && typeof value.toJSON === 'function') return copyOf(value.toJSON());
  if (Array.isArray(value)) return keep(value.map((item) => copyOf(item) ?? null));
  const copy: Record<string, unknown> = {};
  for (const name of Object.keys(value)) {
    const member = copyOf((value as Record<string, unknown>)[name]);
    if (member !== undefined) copy[name] = member;
  }
  return keep(copy);
}

/**
 * The state as it would come back from a JSON text: unset members are gone, dates are ISO texts, numbers that
 * are not finite are null, and nothing is shared with the caller. Records that the last state already held
 * are kept instead of copied again, or each key stroke in a bill of 300 lines would copy all of them.
 */
export const copyIntoState = <State>(state: State) => copyOf(state) as State;

/** Spares the first key stroke after a start from copying a whole bill that has just come from a JSON text. */
export function keepParsed(state: object) {
  for (const member of Object.values(state) as unknown[]) {
    if (Array.isArray(member)) member.forEach((item) => typeof item === 'object' && item && keep(item as object));
    if (typeof member === 'object' && member) keep(member);
  }
}
