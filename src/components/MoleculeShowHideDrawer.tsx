/*
 * Draws a labelled group of radio rows in a bottom drawer and keeps no selection itself: a press
 * hands the option to the owner, whose `options` say through `is_selected` which row is marked.
 */
import { StyleSheet, View } from 'react-native';

import { themeColors } from '@/core/theme';

import { MoleculeBottomDrawer } from './MoleculeBottomDrawer';
import { MoleculeCheckboxGroup } from './MoleculeCheckboxGroup';

/**
 * `label` is also the React key of its row, so it must differ from option to option.
 */
type Option = { label: string; is_selected?: boolean };

type Props<Choice extends Option> = {
  heading?: string;
  options: Choice[];
  visible?: boolean;
  onClose?: () => void;
  /**
   * Gets the very object out of `options`, with whatever further fields the caller's type has.
   */
  onPress?: (option: Choice) => void;
};

/** One out of a few options, chosen with one press. Its owner closes it. */
export const MoleculeShowHideDrawer = <Choice extends Option>(props: Props<Choice>) => (
  <MoleculeBottomDrawer
    modalTitle={props.heading}
    isModalVisible={props.visible ?? false}
    onCloseModal={props.onClose}
    disableTouchOutsideToClose
  >
    <View role="radiogroup" aria-label={props.heading}>
      {props.options.map((option) => (
        <MoleculeCheckboxGroup
          key={option.label}
          isRadio
          inpLabel={option.label}
          isChecked={option.is_selected}
          containerStyles={styles.row}
          onPress={() => props.onPress?.(option)}
        />
      ))}
    </View>
  </MoleculeBottomDrawer>
);

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    alignItems: 'center',
    paddingHorizontal: 16,
    borderRadius: 0,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray2,
  },
});
