/*
 * Runs our `createDOMProps` and the library's on the same props, so that the library itself
 * supplies the expected result. A second test covers `inert` on its own.
 */
import libraryProps from 'react-native-web/dist/modules/createDOMProps';

import createDOMProps from './createDOMProps';

test.each<[string, Record<string, unknown>]>([
  ['div', { style: { color: 'red', flex: 1 }, id: 'own', nativeID: 'other', testID: 'test', dataSet: { rowNumber: 3 } }],
  ['div', { role: 'none', 'aria-label': 'A', accessibilityLabel: 'B', lang: 'en' }],
  ['button', { role: 'button', 'aria-disabled': false, accessibilityDisabled: true, pointerEvents: 'box-none' }],
  ['div', { accessibilityRole: 'header', accessibilityLevel: 2, 'aria-hidden': false, focusable: true }],
  ['div', { accessibilityRole: 'imagebutton', 'aria-hidden': true, 'aria-live': 'none', tabIndex: -1 }],
  ['input', { 'aria-readonly': true, 'aria-invalid': false, accessibilityLabelledBy: ['a', 'b'], focusable: false }],
  ['a', { href: '/', accessibilityLiveRegion: 'polite', accessibilityRowIndex: 4, accessibilityValueNow: 0 }],
  ['div', { role: 'switch', 'aria-checked': false, accessibilityDisabled: true }],
])('an element has what the library would give it: %s %j', (type, props) => {
  // `toEqual` takes a key that is undefined and one that is absent for the same, so either side
  // may leave it out.
  expect(createDOMProps(type, props)).toEqual(libraryProps(type, props));
});

test.each([
  ['none', 0, true],
  ['auto', 1, false],
  ['none', 0.5, false],
  ['auto', 0, false],
] as const)('keys and screen readers pass what is unseen and takes no touch: %s %s', (pointerEvents, opacity, isPassed) => {
  const props = createDOMProps('div', { pointerEvents, style: [{ flex: 1 }, { opacity }] });
  // This asks for the key, not its value, so `inert: false` would count as passed over. Both
  // conditions must hold: opacity 0.5 with `none` stays reachable.
  expect('inert' in props).toBe(isPassed);
});
