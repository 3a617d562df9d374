/*
 * Lists texts under a heading, each as a row that hands its own text to `onPick` when tapped. The
 * key joins index and text, so a text that occurs twice still gets two distinct keys.
 */
import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { listLine } from '@/components/lists/listRow';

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

/**
 * Height and padding stand after the spread, and so win over the same keys in `listLine`.
 */
const styles = StyleSheet.create({
  row: { ...listLine, minHeight: 56, paddingVertical: 6 },
  text: { flex: 1 },
});
