/*
 * Shows the chosen record's label on a button and opens a list of the labels of all records.
 * Records are reduced to strings for display and for recognising the choice, and the index of the
 * tapped row leads back to the original record. Only the open state lives here; the choice belongs
 * to the owner, who gets the record through `onSelect` and passes it back as `selectedItem`.
 */
import { useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';

import { themeColors, themeFontFamily, themeFontSizes } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomText, marginsOf, type FontProperty, type Margins } from './AtomText';
import { DropdownList } from './inputs/DropdownList';

type Props<Row extends object> = Margins & {
  data: Row[];
  /** The member of a record that is shown, and by which the chosen record is recognised. */
  bindLabel: keyof Row;
  /**
   * Needs only the `bindLabel` member. As the match is by label, records that share a label cannot
   * be told apart.
   */
  selectedItem?: Partial<Row> | null;
  onSelect: (record: Row) => void;
  heading?: string;
  /** What it chooses, for those who do not see the text beside it. */
  name?: string;
  isRequired?: boolean;
  placeholder?: string;
  isBorder?: boolean;
  valueFontStyles?: FontProperty;
  dropDownBtnIcon?: ReactNode;
  dropDownBtnStyles?: StyleProp<ViewStyle>;
  dropDownMenuCustomStyles?: StyleProp<ViewStyle>;
};

const HEADING_FONT: FontProperty = {
  fontTheme: 'headline_5',
  customStyle: { fontSize: themeFontSizes.tiny, fontFamily: themeFontFamily.regular, color: themeColors.black },
};

/** A compact choice out of a short list. */
export function MoleculeDropdown<Row extends object>(props: Props<Row>) {
  // The heading doubles as the spoken name unless `name` is given.
  const { data, bindLabel, selectedItem, heading, name = heading, placeholder } = props;
  // Points at a wrapper around the button and is handed to the list as its anchor. The wrapper has
  // `collapsable` off, since Android may otherwise drop a View that only groups its child and
  // leave nothing to measure.
  const button = useRef<View>(null);
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);

  // A missing record or member gives an empty string, which makes the placeholder appear. Only
  // null and undefined count as missing, so a quantity of 0 is shown as "0".
  const labelOf = (record?: Partial<Row> | null) => String(record?.[bindLabel] ?? '');
  const chosen = labelOf(selectedItem);
  const font = props.valueFontStyles ?? { fontTheme: 'headline_3' };
  // The colour is worked out apart from the font because the text style sets one in either case:
  // this one for a chosen value, grey for the placeholder.
  const labelColor = font.customStyle?.color ?? themeColors.black;

  // The button's spoken label joins name and value, for example "Unit, 20". With nothing chosen
  // the placeholder takes the value's place, and absent parts are filtered out so that no stray
  // comma remains.
  return (
    <View style={marginsOf(props)}>
      {heading ? (
        <View style={styles.heading}>
          <AtomText text={heading} fontProperty={HEADING_FONT} />
          {props.isRequired && <AtomText text=" *" fontProperty={HEADING_FONT} customStyles={styles.required} />}
        </View>
      ) : null}
      <View ref={button} collapsable={false}>
        <AtomPressable
          aria-label={[name, chosen.trim() || placeholder].filter(Boolean).join(', ')}
          aria-expanded={isOpen}
          onPress={() => setIsOpen(!isOpen)}
          style={[styles.button, props.isBorder ? styles.bordered : null, props.dropDownBtnStyles]}
        >
          <View style={styles.label}>
            <AtomText
              text={chosen || placeholder}
              ellipsis
              fontProperty={font}
              customStyles={{ color: chosen ? labelColor : themeColors.gray3 }}
            />
          </View>
          {props.dropDownBtnIcon ?? <ChevronDown size={24} color={themeColors.black} />}
        </AtomPressable>
      </View>
      {isOpen && (
        <DropdownList
          button={button}
          name={name ?? placeholder}
          labels={data.map(labelOf)}
          selectedLabel={chosen}
          style={props.dropDownMenuCustomStyles}
          onClose={close}
          onSelect={(index) => {
            // The labels were mapped from `data` in order, so the row's index is also the
            // record's. The check covers an index with no record, in which case the list just
            // closes.
            const record = data[index];
            // The owner is told before the list closes, and a tap on the row already chosen is
            // reported too.
            if (record) props.onSelect(record);
            close();
          }}
        />
      )}
    </View>
  );
}

/**
 * The caller's `dropDownBtnStyles` come after these in the style array, so they can override the
 * size and the border.
 */
const styles = StyleSheet.create({
  heading: { flexDirection: 'row', marginBottom: 4 },
  required: { color: themeColors.redError },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    minWidth: 95,
    height: 56,
    paddingHorizontal: 16,
  },
  bordered: { borderWidth: 1, borderColor: themeColors.gray3, borderRadius: 8, backgroundColor: themeColors.light },
  label: { flexShrink: 1 },
});
