import { StyleSheet, View } from 'react-native';

import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomText } from './AtomText';

type Column = { caption: string; value?: string; color?: string; isMain?: boolean };

type Props = {
  columns: Column[];
  /** On a pale ground that reaches beyond the text on both sides. */
  isBand?: boolean;
};

/**
 * Captions over their figures, side by side. An amount that is too long for its column takes the next line; without a figure
 * there is no caption either.
 */
export const CaptionColumns = ({ columns, isBand }: Props) => (
  <View style={[styles.columns, isBand && styles.band]}>
    {columns
      .filter(({ value }) => value !== undefined)
      .map(({ caption, value, color, isMain }, index) => (
        <View
          key={caption}
          style={
            index > 0 && index === columns.length - 1 ? styles.last : [styles.column, { minWidth: `${100 / columns.length}%` }]
          }
        >
          <AtomText text={caption} theme="headline_5" />
          <AtomText text={value} theme="headline_7" customStyles={[color && { color }, isMain && styles.main]} />
        </View>
      ))}
  </View>
);

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 4 },
  band: { marginHorizontal: -8, paddingHorizontal: 8, paddingVertical: 6, borderRadius: 8, backgroundColor: themeColors.gray7 },
  column: { paddingRight: 8 },
  last: { flexGrow: 1, alignItems: 'flex-end' },
  main: { fontFamily: themeFontFamily.semi_bold },
});
