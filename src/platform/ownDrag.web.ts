import type { GestureResponderEvent } from 'react-native';

const isSidewaysList = (element: Element) =>
  element.scrollWidth > element.clientWidth && /auto|scroll/.test(getComputedStyle(element).overflowX);

/** Whether the touched thing follows a sideways drag itself; for a mouse everything does, since it marks texts. */
export function hasOwnDrag({ target, nativeEvent }: GestureResponderEvent) {
  if (!('type' in nativeEvent) || !String(nativeEvent.type).startsWith('touch')) return true;
  let element: Element | null = target as unknown as Element;
  while (element && !element.matches('input, textarea, [role=slider]') && !isSidewaysList(element)) {
    element = element.parentElement;
  }
  return element !== null;
}
