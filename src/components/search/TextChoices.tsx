import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

import { SearchHeading } from './SearchHeading';

type Props = { heading: string; texts: string[]; onPick: (text: string) => void };

/** Texts that can be searched with one tap. */
export const TextChoices = ({ heading, texts, onPick }: Props) => (
  <View>
    <SearchHeading text={heading} />
    {texts.map((text, index) => (
      <AtomPressable key={`${index} ${text}`} onPress={() => onPick(text)} style={styles.row}>
        <AtomText text={text} numberOfLines={2} customStyles={styles.text} />
        <RowArrow />
      </AtomPressable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray8,
  },
  text: { flex: 1 },
});
