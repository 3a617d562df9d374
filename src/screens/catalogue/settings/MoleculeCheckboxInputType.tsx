/*
 * Draws a label over a bordered box that works as a single checkbox, with the whole box taking the
 * press. The tick is not kept here: the owner gives isChecked and changes it in onPress. Inside a
 * ReadOnly context that is on, the box is disabled and its mark is drawn so.
 */
import { useContext } from 'react';
import { StyleSheet, View } from 'react-native';

import { CheckboxInRow } from '@/components/AtomCheckbox';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, marginsOf, type Margins } from '@/components/AtomText';
import { LABEL_FONT } from '@/components/inputs/FieldLabel';
import { ReadOnly } from '@/components/inputs/readOnly';
import { themeColors } from '@/core/theme';

/**
 * The margins go to the label and not to the box, whose own bottom margin is fixed in the styles.
 */
type Props = Margins & {
  inpLabel?: string;
  /**
   * Also the name that a screen reader speaks, so it has to make sense without inpLabel.
   */
  inpValue: string;
  isChecked?: boolean;
  /**
   * Gets no new value; the owner works out the opposite of what it passed as isChecked.
   */
  onPress: () => void;
};

/** A yes-or-no setting that stands among text fields and looks like one. */
export function MoleculeCheckboxInputType({ inpLabel, inpValue, isChecked, onPress, ...props }: Props) {
  const isReadOnly = useContext(ReadOnly);
  return (
    <View>
      <AtomText text={inpLabel} fontProperty={LABEL_FONT} {...marginsOf(props)} marginBottom={props.marginBottom ?? 4} />
      <AtomPressable
        role="checkbox"
        aria-label={inpValue}
        aria-checked={Boolean(isChecked)}
        disabled={isReadOnly}
        onPress={onPress}
        style={styles.box}
      >
        <CheckboxInRow isChecked={isChecked} isDisabled={isReadOnly} checkBoxCustomStyles={styles.mark} />
        <AtomText text={inpValue} theme="headline_3" customStyles={styles.text} />
      </AtomPressable>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    marginBottom: 24,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderColor: themeColors.gray5,
    borderRadius: 8,
  },
  mark: { marginRight: 12 },
  text: { flex: 1 },
});
