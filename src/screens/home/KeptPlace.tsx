import { useEffect, type ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';

import { store, useAppSelector } from '@/store';
import { keepSectionHeight, type HomeSectionName } from '@/store/home';

type Props = {
  name: HomeSectionName;
  /** Of the last reply; nothing until the first. */
  statusCode: number | undefined;
  /** What most likely comes while nothing is known of an earlier visit. */
  firstHeight: number;
  style?: StyleProp<ViewStyle>;
  /** What else it looks like while it is empty. */
  emptyStyle?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/**
 * Holds the height that a section had last until its reply is there. Coming late it would push the figures and quick
 * actions away under the thumb, and another one would be pressed.
 */
export function KeptPlace({ name, statusCode, firstHeight, style, emptyStyle, children }: Props) {
  const lastHeight = useAppSelector((state) => state.home.section_heights?.[name] ?? firstHeight);
  const isEmpty = !children;
  // A failure does not tell what comes next time.
  const hasNothing = isEmpty && statusCode === 200;
  useEffect(() => {
    if (hasNothing) store.dispatch(keepSectionHeight({ name, height: 0 }));
  }, [hasNothing, name]);

  if (isEmpty && (statusCode !== undefined || lastHeight === 0)) return null;
  return (
    <View
      style={[style, isEmpty && [emptyStyle, { height: lastHeight }]]}
      onLayout={({ nativeEvent: { layout } }) => {
        // A covered screen measures 0 in a browser.
        if (!isEmpty && layout.height > 0) store.dispatch(keepSectionHeight({ name, height: layout.height }));
      }}
    >
      {children}
    </View>
  );
}
