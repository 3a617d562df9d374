/*
 * Puts a label above the date field and the usual field spacing below it. The heading feeds both
 * the visible label and the field's own `label`, and the remaining props pass through to the
 * field.
 */
import { View } from 'react-native';

import { themeColors } from '@/core/theme';

import { AtomDateInput, type DateInputProps } from './AtomDateInput';
import type { FontProperty } from './AtomText';
import { FieldLabel } from './inputs/FieldLabel';
import { SPACE_BELOW_FIELD } from './inputs/fieldProps';

/**
 * `label` is left out because the heading takes its place. `isRequired` stays among the input
 * props, as the label and the field both need it.
 */
type Props = Omit<DateInputProps, 'label'> & {
  heading?: string;
  fontProperty?: FontProperty;
  isOptional?: boolean;
};

/** The segmented date field under its label. */
export function MoleculeDateInputGroup({ heading, fontProperty, isOptional, ...input }: Props) {
  return (
    <View style={{ marginBottom: SPACE_BELOW_FIELD }}>
      <FieldLabel
        title={heading}
        fontProperty={fontProperty}
        isOptional={isOptional}
        isRequired={input.isRequired}
        optionalColor={themeColors.gray5}
      />
      <AtomDateInput {...input} label={heading} />
    </View>
  );
}
