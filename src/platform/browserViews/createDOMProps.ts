/*
 * Turns the props of a React Native element into attributes for the DOM. One pass over the given
 * props copies plain ones and renames those for accessibility. Attributes that depend on several
 * props, such as the role, the tab stop and the disabled state, are worked out after that pass,
 * and styles become a class name and inline style. The result is a new object; the given props
 * stay as they are.
 */
import StyleSheet from 'react-native-web/dist/exports/StyleSheet';
import AccessibilityUtil from 'react-native-web/dist/modules/AccessibilityUtil';

type Props = Record<string, unknown> & {
  dataSet?: Record<string, unknown>;
  pointerEvents?: keyof typeof pointerEventsStyles;
};

const pointerEventsStyles = StyleSheet.create({
  auto: { pointerEvents: 'auto' },
  'box-none': { pointerEvents: 'box-none' },
  'box-only': { pointerEvents: 'box-only' },
  none: { pointerEvents: 'none' },
});

const LISTS = ['aria-controls', 'aria-describedby', 'aria-flowto', 'aria-labelledby', 'aria-owns'];
const FIELDS = ['input', 'select', 'textarea'];
const NATIVE_STOPS = ['a', 'button', ...FIELDS];
const STOPS = ['button', 'checkbox', 'link', 'radio', 'textbox', 'switch'];
/**
 * The loop skips these because they are worked out together later. Without its entry `focusable`,
 * for one, would also land on the element as it is.
 */
const WORKED_OUT = new Set(['accessibilityDisabled', 'accessibilityRole', 'aria-disabled', 'focusable', 'role', 'tabIndex']);

const otherNames: Record<string, string> = {
  accessibilityColumnCount: 'aria-colcount',
  accessibilityColumnIndex: 'aria-colindex',
  accessibilityColumnSpan: 'aria-colspan',
  accessibilityLiveRegion: 'aria-live',
};
/** What a property tells assistive technology, under whichever of its names. */
function ariaNameOf(name: string) {
  if (name.startsWith('aria-')) return name;
  if (!name.startsWith('accessibility')) return undefined;
  // `accessibilityLabelledBy` becomes `aria-labelledby`; `otherNames` holds those that this rule
  // would get wrong.
  return otherNames[name] ?? `aria-${name.slice('accessibility'.length).toLowerCase()}`;
}

function setAria(domProps: Props, type: string, name: string, value: unknown) {
  if (value === undefined || value === null) return;
  if (name === 'aria-hidden' && value !== true) return;
  // Ids given as `['a', 'b']` become `a b`, the form in which HTML takes a list.
  domProps[name] = LISTS.includes(name) && Array.isArray(value) ? value.join(' ') : value;
  if (name === 'aria-live' && value === 'none') domProps[name] = 'off';
  if (name === 'aria-readonly' && FIELDS.includes(type)) domProps.readOnly = true;
}

function tabIndexOf(type: string, role: string | undefined, { tabIndex, focusable, accessibilityDisabled }: Props) {
  // An explicit 0 or -1 wins over everything else; other numbers are passed over and the rules
  // below decide.
  if (tabIndex === 0 || tabIndex === '0' || tabIndex === -1 || tabIndex === '-1') return tabIndex;
  if (focusable === false) return '-1';
  // Undefined leaves the browser's own tab stop in place.
  if (NATIVE_STOPS.includes(type)) return accessibilityDisabled === true ? '-1' : undefined;
  return focusable === true || (role && STOPS.includes(role)) ? '0' : undefined;
}

/**
 * Flattened first, so a later opacity in a list of styles overrides an earlier 0.
 */
const isUnseen = (style: unknown) => StyleSheet.flatten(style)?.opacity === 0;

/** Stands in for the library's own, which looks for a hundred properties on every element. */
export default function createDOMProps(type: string, props: Props | null, options?: object) {
  const { dataSet, id, nativeID, pointerEvents, style, testID, ...given } = props ?? {};
  const domProps: Props = {};
  for (const name in given) {
    if (WORKED_OUT.has(name)) continue;
    // The `aria-` name wins wherever it stands: `aria-label` A beats `accessibilityLabel` B. The
    // other name counts only if the first is null or undefined.
    const ariaName = ariaNameOf(name);
    if (!ariaName) domProps[name] = given[name];
    else if (name === ariaName || (given[ariaName] ?? null) === null) setAria(domProps, type, ariaName, given[name]);
  }
  // With `||` a false `aria-disabled` does not cancel a true `accessibilityDisabled`.
  if ((given['aria-disabled'] || given.accessibilityDisabled) === true) {
    domProps['aria-disabled'] = true;
    if (['button', 'form', ...FIELDS].includes(type)) domProps.disabled = true;
  }
  const role = AccessibilityUtil.propsToAriaRole(given);
  if (role) domProps.role = role === 'none' ? 'presentation' : role;
  const tabIndex = tabIndexOf(type, role, given);
  if (tabIndex !== undefined) domProps.tabIndex = tabIndex;
  // On a phone nobody comes to what is unseen and takes no touch; here keys and screen readers would.
  if (pointerEvents === 'none' && isUnseen(style)) domProps.inert = true;
  for (const name in dataSet) {
    if ((dataSet[name] ?? null) === null) continue;
    // `rowNumber` becomes `data-row-number`. Null and undefined were left out above, but 0 and
    // false are kept.
    domProps[`data-${name.replaceAll(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)}`] = dataSet[name];
  }

  // `pointerEvents` comes after `style`, so the prop wins over the same setting in a style.
  const [className, inlineStyle] = StyleSheet([style, pointerEvents && pointerEventsStyles[pointerEvents]], {
    writingDirection: 'ltr',
    ...options,
  });
  if (className) domProps.className = className;
  if (inlineStyle) domProps.style = inlineStyle;
  const ownId = id ?? nativeID;
  if (ownId !== undefined && ownId !== null) domProps.id = ownId;
  if (testID !== undefined && testID !== null) domProps['data-testid'] = testID;
  // A button without a type would submit the form around it.
  if (type === 'button') domProps.type ??= 'button';
  return domProps;
}
