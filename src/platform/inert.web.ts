import type { View } from 'react-native';

/** In a browser the keyboard reaches also what takes no touch. */
export function setInert(view: View | null, isInert: boolean) {
  // There a view is its element.
  if (view) (view as unknown as HTMLElement).inert = isInert;
}
