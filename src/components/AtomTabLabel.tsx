/*
 * Draws the caption of a top tab, with an optional count behind it; the focused tab differs by its
 * font weight alone. The exported function takes plain arguments and passes them to a component,
 * which can call the draw area hook.
 */
import { View } from 'react-native';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors, themeFontFamily, themeFontSizes } from '@/core/theme';

import { AtomText } from './AtomText';

/**
 * A negative `count`, the default of the maker below, leaves the number out, while 0 is still
 * shown as `(0)`. A `width` of 80 with a `minWidth` of 90 gives 90 + 16 = 106.
 */
type Props = { focused: boolean; label: string; width?: number; minWidth: number; count: number };

/**
 * Multiplied by the length of the label alone, without its count: 6 letters ask for at least 66.
 */
const LETTER_WIDTH = 11;

function TabLabel({ focused, label, width, minWidth, count }: Props) {
  const { isNarrow } = useDrawArea();
  return (
    <View style={{ width: width ? Math.max(width, minWidth) + 16 : 'auto', alignItems: 'center' }}>
      <AtomText
        text={count >= 0 ? `${label} (${count})` : label}
        textAlign="center"
        maxGrowth={1.2}
        fontProperty={{
          fontTheme: 'headline_3',
          customStyle: {
            color: themeColors.primary,
            fontFamily: focused ? themeFontFamily.semi_bold : themeFontFamily.regular,
            fontSize: isNarrow ? themeFontSizes.small : themeFontSizes.medium,
            minWidth: LETTER_WIDTH * label.length,
          },
        }}
      />
    </View>
  );
}

/** The label maker that a screen hands to its top tab bar. */
export const AtomTabLabel = ({ focused }: { focused: boolean }, label: string, width?: number, minWidth = 0, count = -1) => (
  <TabLabel focused={focused} label={label} width={width} minWidth={minWidth} count={count} />
);
