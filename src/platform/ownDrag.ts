import type { GestureResponderEvent } from 'react-native';

/** Whether the touched thing follows a sideways drag itself. Sideways lists take theirs before anybody is asked. */
export const hasOwnDrag = ({ target }: GestureResponderEvent) =>
  /TextInput|Slider/.test((target as unknown as { tagName: string }).tagName);
