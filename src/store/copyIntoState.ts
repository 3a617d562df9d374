/** Copies made here: they lie in the store, which freezes them, so they can be used again as they are. */
const copies = new WeakSet<object>();

function copyOf(value: unknown): unknown {
  if (typeof value === 'number') return Number.isFinite(value) ? value + 0 : null; // + 0: no minus zero
  if (typeof value === 'function' || typeof value === 'symbol') return undefined;
  if (typeof value !== 'object' || value === null || copies.has(value)) return value;
  if ('toJSON' in value && typeof value.toJSON === 'function') return copyOf(value.toJSON());
  let copy: unknown[] | Record<string, unknown>;
  if (Array.isArray(value)) {
    copy = value.map((item) => copyOf(item) ?? null);
  } else {
    copy = {};
    for (const [name, member] of Object.entries(value)) {
      const copied = copyOf(member);
      if (copied !== undefined) copy[name] = copied;
    }
  }
  copies.add(copy);
  return copy;
}

/**
 * The state as it would come back from a JSON text: unset members are gone, dates are ISO texts, numbers that
 * are not finite are null, and nothing is shared with the caller. Records that the last state already held
 * are kept instead of copied again, or each key stroke in a bill of 300 lines would copy all of them.
 * Only for what a reducer returns: whoever changed such a copy would change the store.
 */
export const copyIntoState = <State>(state: State) => copyOf(state) as State;
