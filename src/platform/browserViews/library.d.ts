/** What the browser's library of native controls keeps to itself. */
declare module 'react-native-web/dist/exports/createElement' {
  import type { ReactElement } from 'react';

  // The direction in `options` is settled by the caller: `useElement` hands in the element's own
  // one, or else that of the surrounding locale.
  export default function createElement(type: string, props: object, options: { writingDirection: string }): ReactElement;
}

declare module 'react-native-web/dist/exports/StyleSheet' {
  // Read by position: the class names come first, then an inline style, which may be null.
  type Resolved = [className: string, inlineStyle: object | null];

  const StyleSheet: {
    /**
     * The sheet is itself a function, beside its two methods: the call turns styles into the pair
     * above.
     */
    (styles: unknown, options?: object): Resolved;
    /**
     * Gives back the type it was given, so the names in a sheet stay known to the type checker.
     */
    create<Styles extends Record<string, object>>(styles: Styles): Styles;
    flatten(styles: unknown): Record<string, unknown> | undefined;
  };
  export default StyleSheet;
}

declare module 'react-native-web/dist/exports/UIManager' {
  // The place arrives as bare numbers, whose count and order this type leaves open.
  type Done = (...place: number[]) => void;

  const UIManager: {
    measure(node: HTMLElement, done: Done): void;
    measureInWindow(node: HTMLElement, done: Done): void;
    /**
     * `onFail` stands before `done` here, the reverse of the order in which the node's own
     * `measureLayout` takes them.
     */
    measureLayout(node: HTMLElement, parent: unknown, onFail: (() => void) | undefined, done: Done): void;
  };
  export default UIManager;
}

declare module 'react-native-web/dist/exports/Text/TextAncestorContext' {
  import type { Context } from 'react';

  const TextAncestorContext: Context<boolean>;
  export default TextAncestorContext;
}

declare module 'react-native-web/dist/modules/AccessibilityUtil' {
  const AccessibilityUtil: { propsToAriaRole(props: object): string | undefined };
  export default AccessibilityUtil;
}

declare module 'react-native-web/dist/modules/createDOMProps' {
  export default function createDOMProps(type: string, props: object): object;
}

declare module 'react-native-web/dist/modules/forwardedProps' {
  // A set of prop names written as an object, so that several can be spread into one lookup table,
  // as `forwarded` in useElement.tsx does.
  type Names = Record<string, true>;

  export const defaultProps: Names;
  export const accessibilityProps: Names;
  export const clickProps: Names;
  export const focusProps: Names;
  export const keyboardProps: Names;
  export const mouseProps: Names;
  export const touchProps: Names;
  export const styleProps: Names;
}

declare module 'react-native-web/dist/modules/useElementLayout' {
  import type { RefObject } from 'react';

  export default function useElementLayout(element: RefObject<HTMLElement | null>, onLayout: unknown): void;
}

declare module 'react-native-web/dist/modules/useLocale' {
  // A plain function, which may be called under a condition; `useLocaleContext` below is a hook
  // and may not.
  export function getLocaleDirection(locale: string): 'ltr' | 'rtl';
  export function useLocaleContext(): { direction: 'ltr' | 'rtl' };
}

declare module 'react-native-web/dist/modules/useResponderEvents' {
  import type { RefObject } from 'react';

  export default function useResponderEvents(element: RefObject<HTMLElement | null>, events: object): void;
}
