import { useEffect, useState, type Component } from 'react';
import { findNodeHandle, TextInput, UIManager } from 'react-native';

const ATTEMPTS = [100, 300, 600];

const focusedField = () => TextInput.State?.currentlyFocusedInput(); // missing from the text field of unit tests

/**
 * Opens the keyboard for a field that has taken the focus while its window came. The phone ignores the field's own
 * wish, as the window has no focus yet; it gets it a little later, and nothing tells when.
 */
export function useWindowKeyboard() {
  const [fieldBelow] = useState(focusedField);
  useEffect(() => {
    const open = () => {
      const field = focusedField();
      const handle = field && field !== fieldBelow ? findNodeHandle(field as unknown as Component) : null;
      // Not `focus()`, which does nothing for a field that has the focus.
      if (handle) UIManager.dispatchViewManagerCommand(handle, 'focus', []);
    };
    const timers = ATTEMPTS.map((time) => setTimeout(open, time));
    return () => timers.forEach(clearTimeout);
  }, [fieldBelow]);
}
