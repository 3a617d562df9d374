/*
 * Builds the browser element behind a view or a text out of React Native props. The props are
 * sorted by name: some go on to `createElement`, while layout and gesture handlers are collected
 * for `OwnEvents`, which is drawn beside the element. What links the two is a reference whose
 * setter adds the measuring methods to the node, fills the field that `OwnEvents` reads and passes
 * the node to the caller's own ref. It is made only when there is a ref or such a handler.
 */
import { useMemo, type ReactElement, type Ref } from 'react';
import createElement from 'react-native-web/dist/exports/createElement';
import UIManager from 'react-native-web/dist/exports/UIManager';
import * as names from 'react-native-web/dist/modules/forwardedProps';
import useElementLayout from 'react-native-web/dist/modules/useElementLayout';
import { getLocaleDirection, useLocaleContext } from 'react-native-web/dist/modules/useLocale';
import useResponderEvents from 'react-native-web/dist/modules/useResponderEvents';

export type ElementProps = Record<string, unknown> & {
  ref?: Ref<HTMLElement>;
  dir?: string;
  lang?: string;
  href?: string;
  hrefAttrs?: { download?: unknown; rel?: unknown; target?: string };
  style?: unknown;
};

const forwarded: Record<string, true> = {
  ...names.defaultProps,
  ...names.accessibilityProps,
  ...names.clickProps,
  ...names.focusProps,
  ...names.keyboardProps,
  ...names.mouseProps,
  ...names.touchProps,
  ...names.styleProps,
  href: true,
  lang: true,
  onScroll: true,
  onWheel: true,
  pointerEvents: true,
};
/**
 * Gives `onMoveShouldSetResponder` and its like; the set below also takes each with `Capture` at
 * its end.
 */
const asked = ['Move', 'Scroll', 'SelectionChange', 'Start'].map((event) => `on${event}ShouldSetResponder`);
const told = ['End', 'Grant', 'Move', 'Reject', 'Release', 'Start', 'Terminate', 'TerminationRequest'];
const ownEvents = new Set([
  'onLayout',
  ...asked,
  ...asked.map((name) => `${name}Capture`),
  ...told.map((event) => `onResponder${event}`),
]);

/** Layout and gestures, which a browser has no events for. Most elements hear of neither and do without this. */
function OwnEvents({ element, events }: { element: { current: HTMLElement | null }; events: Record<string, unknown> }) {
  // Hooks may not be called under a condition, but a component may be drawn under one: that is how
  // `useElement` skips both for elements without such events.
  useElementLayout(element, events.onLayout);
  useResponderEvents(element, events);
  return null;
}

function addMethods(node: HTMLElement) {
  Object.assign(node, {
    measure: (done: () => void) => UIManager.measure(node, done),
    measureInWindow: (done: () => void) => UIManager.measureInWindow(node, done),
    // Callers give success before failure, and `UIManager` takes them the other way round.
    measureLayout: (parent: unknown, done: () => void, fail?: () => void) =>
      UIManager.measureLayout(node, parent, fail, done),
  });
}

function makeReference(given: Ref<HTMLElement> | undefined) {
  const element: { current: HTMLElement | null } = { current: null };
  const set = (node: HTMLElement | null) => {
    // React calls this with null when the element goes: no methods are added then, and both
    // references are emptied.
    if (node) addMethods(node);
    element.current = node;
    if (typeof given === 'function') given(node);
    else if (given) given.current = node;
  };
  return { element, set };
}

/** The element of a view or text: what of `props` it takes over, with the `changes` that make it one or the other. */
export function useElement(
  type: string,
  props: ElementProps,
  changes: { style: unknown; onClick?: unknown; pointerEvents?: string },
): ReactElement {
  const { direction } = useLocaleContext();
  const domProps: Record<string, unknown> = {};
  let events: Record<string, unknown> | undefined;
  for (const name in props) {
    // A forwarded prop is copied even when it is undefined. A handler of layout or gestures counts
    // only with a value, as a single one brings in `OwnEvents` and a reference.
    if (forwarded[name]) {
      domProps[name] = props[name];
    } else if (ownEvents.has(name) && props[name] !== undefined && props[name] !== null) {
      events ??= {};
      events[name] = props[name];
    }
  }
  // Laid over the copied props, so that the `style` or `onClick` of the caller's changes wins over
  // the one in `props`.
  Object.assign(domProps, changes);

  const { href, hrefAttrs, lang } = props;
  // An explicit `dir` goes before the direction of `lang`. With neither, the element gets no `dir`
  // of its own, and the surrounding direction only reaches `createElement` as an option.
  const ownDirection = props.dir ?? (lang ? getLocaleDirection(lang) : undefined);
  if (ownDirection) domProps.dir = ownDirection;
  if (href && hrefAttrs) {
    const { download, rel, target } = hrefAttrs;
    // The target gets its underscore if it lacks one: `blank` becomes `_blank`, while `_self` and
    // an absent target stay as they are.
    Object.assign(domProps, { download, rel, target: target && !target.startsWith('_') ? `_${target}` : target });
  }

  // A boolean, because `events` is a new object at each drawing: as a dependency it would make a
  // new setter each time, and React would detach and attach the node again.
  const hasEvents = events !== undefined;
  const given = props.ref;
  // Nobody asks for most elements, which then need no reference at all.
  const reference = useMemo(() => (given || hasEvents ? makeReference(given) : undefined), [given, hasEvents]);
  domProps.ref = reference?.set;
  const element = createElement(href ? 'a' : type, domProps, { writingDirection: ownDirection ?? direction });
  // Events always bring a reference with them, so the second check only tells the type checker so.
  if (!events || !reference) return element;
  return (
    <>
      {element}
      <OwnEvents element={reference.element} events={events} />
    </>
  );
}
