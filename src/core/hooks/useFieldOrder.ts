import { useState } from 'react';

/** Lets the keyboard's submit key walk through the fields named in `order`, so that the number pad stays up. */
export function useFieldOrder(order: readonly string[], first?: string) {
  // The field in use and, for a moment, the next one: a field that lost its mark first would close the keyboard.
  const [focused, setFocused] = useState<string[]>(first ? [first] : []);
  const inOrder = (name: string) => {
    const next = order[order.indexOf(name) + 1];
    return {
      isAutoFocus: focused.includes(name),
      hasNextField: next !== undefined,
      onFocus: () => setFocused([name]),
      onSubmit: () => next && setFocused([name, next]),
    };
  };
  return { inOrder, goTo: (name?: string) => setFocused(name ? [name] : []) };
}

export type FieldOrder = ReturnType<typeof useFieldOrder>['inOrder'];
