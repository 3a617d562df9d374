import { StyleSheet, View } from 'react-native';

import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomButton, type AtomButtonProps } from './AtomButton';

type Answer = Pick<AtomButtonProps, 'title' | 'onPress' | 'isLoading' | 'state'>;

const label = (color: string) => ({ customStyle: { color, fontFamily: themeFontFamily.medium } });

/** The two answers at the end of a drawer that asks: an outlined one on the left, the filled one on the right. */
export function DrawerAnswers({ left, right }: { left?: Answer; right: Answer }) {
  return (
    <View style={styles.row}>
      {left && (
        <View style={styles.half}>
          <AtomButton state="outline" fontProperty={label(themeColors.primary)} {...left} />
        </View>
      )}
      <View style={styles.half}>
        <AtomButton state="primary" fontProperty={label(themeColors.light)} {...right} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingVertical: 16, paddingHorizontal: 8, backgroundColor: themeColors.light },
  half: { flex: 1, marginHorizontal: 8 },
});
