import { StyleSheet, View } from 'react-native';

import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomButton, type AtomButtonProps, type ButtonState } from './AtomButton';

type Answer = Pick<AtomButtonProps, 'title' | 'onPress' | 'isLoading' | 'state' | 'iconName'>;

const colors: Partial<Record<ButtonState, string>> = { primary: themeColors.light, disabled: themeColors.gray4 };

const HalfButton = (props: Answer) => (
  <View style={styles.half}>
    <AtomButton
      fontProperty={{
        customStyle: {
          color: colors[props.state ?? 'default'] ?? themeColors.primary,
          fontFamily: themeFontFamily.medium,
        },
      }}
      {...props}
    />
  </View>
);

/** The two answers at the end of a drawer that asks: an outlined one on the left, the filled one on the right. */
export function DrawerAnswers({ left, right }: { left?: Answer; right: Answer }) {
  return (
    <View style={styles.row}>
      {left && <HalfButton state="outline" {...left} />}
      <HalfButton state="primary" {...right} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingVertical: 16, paddingHorizontal: 8, backgroundColor: themeColors.light },
  half: { flex: 1, marginHorizontal: 8 },
});
