import { StyleSheet, View } from 'react-native';
import CircleAlert from 'lucide-react-native/icons/circle-alert';

import { AtomText } from '@/components/AtomText';
import { themeColors, themeFontFamily, themeFontSizes } from '@/core/theme';

import type { FieldLook } from './fieldProps';
import { textOf } from './requiredCheck';

type Props = FieldLook & {
  inset: number;
  isClose: boolean;
  hasErrorMark: boolean;
  isCounterWrong: boolean;
};

/** Everything at the right end of a field's box: error mark, counter, label, icon, the owner's control. */
export function FieldEnd(props: Props) {
  const { componentRHS, rightIcon, rightLabel, maxCharacterCount, hasErrorMark, inset } = props;
  const hasCounter = Boolean(maxCharacterCount) && !componentRHS && !rightIcon;
  const hasLabel = rightLabel !== undefined && rightLabel !== '';
  if (!hasErrorMark && !hasCounter && !hasLabel && !rightIcon && !componentRHS) return null;
  // An owner's control without this flag reaches to the edge and brings its own margin.
  const isFlush = componentRHS && !(props.isRHSComponentPresent && props.componentRHSType !== 'dropdown');
  return (
    <View style={[styles.end, { paddingRight: isFlush ? 0 : inset }]}>
      {hasErrorMark && <CircleAlert size={props.isClose ? 16 : 17} color={themeColors.redError} />}
      {hasCounter && (
        <AtomText
          text={`${textOf(props.inpValue).length}/${maxCharacterCount}`}
          fontProperty={{
            fontTheme: 'headline_4',
            customStyle: { color: props.isCounterWrong ? themeColors.redError : themeColors.gray4 },
          }}
        />
      )}
      {hasLabel && (
        <AtomText
          text={rightLabel}
          fontProperty={{
            customStyle: {
              fontSize: themeFontSizes.medium,
              fontFamily: props.rightLabelFontWeight ?? themeFontFamily.regular,
              color: props.rightLabelColor ?? themeColors.gray4,
            },
          }}
        />
      )}
      {typeof rightIcon === 'function' ? rightIcon(props.isClose ? 16 : 24) : rightIcon}
      {componentRHS}
    </View>
  );
}

const styles = StyleSheet.create({
  end: { flexDirection: 'row', alignItems: 'center', gap: 8, flexShrink: 0 },
});
