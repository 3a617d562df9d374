import { useState } from 'react';

/** Makes a value for each key when it is first asked for, a random colour for instance, and keeps it with the screen. */
export function useKept<Key, Value>(make: (madeBefore: Value[]) => Value) {
  const [valueOf] = useState(() => {
    const kept = new Map<Key, Value>();
    return (key: Key) => {
      const value = kept.get(key) ?? make([...kept.values()]);
      kept.set(key, value);
      return value;
    };
  });
  return valueOf;
}
