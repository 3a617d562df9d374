/*
 * Sorts the invoice columns into those in use and those that can be added, and lets the user move
 * them between the two lists. Both lists are worked out from the confirmed setting on each render,
 * so no list is kept in state. A tap on a row or an update in the drawer is turned into a change
 * of the setting by the helpers in `columns` and goes through `choose`. Once it is confirmed, the
 * new setting sorts the rows afresh.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import Pencil from 'lucide-react-native/icons/pencil';

import { getInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import { AtomButton } from '@/components/AtomButton';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useClosingNote } from '@/core/hooks/useClosingNote';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { useAppSelector } from '@/store';

import { LoadedSettings } from '../LoadedSettings';
import { chooseWay, chosenWay, columnName, putOnInvoice, sortColumns, type Column } from './columns';
import { useInvoiceSaves } from './useInvoiceSaves';

const texts = ovStrings.more.invoiceInfo;

/** Which columns and other items the invoices carry. */
export const ScrAddRemoveInvoiceColumns = () => (
  <LoadedSettings title={texts.add_remove_columns} load={getInvoiceSetting} recordOf={({ invoice }) => invoice}>
    {(stored) => <Columns stored={stored} />}
  </LoadedSettings>
);

function Columns({ stored }: { stored: InvoiceSetting }) {
  // The sorting depends on the type of business as well as on the setting, so it is read from the
  // store here.
  const business_type_id = useAppSelector((state) => state.business.business.business_type_id);
  // A column changes its place once that is stored.
  const { confirmed: setting, choose } = useInvoiceSaves(stored);
  // `current` and `addable` must come from the same setting as the names and the drawer, or a row
  // could offer an action that does not fit its list.
  const { current, addable } = sortColumns(setting, business_type_id);
  // Holds the column whose drawer is open; undefined means that no drawer is shown.
  const [open, setOpen] = useState<Column>();

  // `isOn` says which list the row stands in, and a tap asks for the opposite: a row under the
  // current columns calls `putOnInvoice(column, false)`. A fixed column gets no action, and one
  // without `way` gets no pencil.
  const rowOf = (column: Column, isOn: boolean) => (
    <ColumnRow
      key={column.valueBindKey}
      name={columnName(column, setting)}
      action={column.isFixed ? undefined : isOn ? ovStrings.remove : ovStrings.btn_add}
      onPress={() => choose(putOnInvoice(column, !isOn))}
      onEdit={column.way && (() => setOpen(column))}
    />
  );
  return (
    <MoleculeScreen title={texts.add_remove_columns} helpSection={false}>
      <ScrollView>
        <Section title={texts.current_columns}>{current.map((column) => rowOf(column, true))}</Section>
        <Section title={texts.add_columns}>{addable.map((column) => rowOf(column, false))}</Section>
      </ScrollView>
      {open && (
        <DrawerColumnOption
          column={open}
          setting={setting}
          onClose={() => setOpen(undefined)}
          onUpdate={(way) => {
            // The drawer closes at once and does not wait for the save. `open` still names the
            // column on the next line, because setting the state does not change the value this
            // render holds.
            setOpen(undefined);
            choose(chooseWay(open, way));
          }}
        />
      )}
    </MoleculeScreen>
  );
}

/**
 * Starts unfolded. Folding takes the rows out of the tree instead of hiding them, and each section
 * remembers its own state.
 */
function Section({ title, children }: { title: string; children: React.ReactNode[] }) {
  const [isFolded, setIsFolded] = useState(false);
  // The arrow shows what a tap will do: down to unfold, up to fold.
  const Arrow = isFolded ? ChevronDown : ChevronUp;
  return (
    <View>
      <AtomPressable aria-expanded={!isFolded} onPress={() => setIsFolded(!isFolded)} style={styles.section}>
        <AtomText text={title} theme="headline_3" />
        <Arrow size={24} color={themeColors.dark} />
      </AtomPressable>
      {isFolded ? null : children}
    </View>
  );
}

type RowProps = {
  name: string;
  /** Without one the column cannot be removed. */
  action?: string;
  /**
   * Called only from the action button, so it has no effect on a row without `action`.
   */
  onPress: () => void;
  /**
   * Its presence alone decides whether the pencil is drawn.
   */
  onEdit?: () => void;
};

function ColumnRow({ name, action, onPress, onEdit }: RowProps) {
  // Another row comes to lie under the finger: the second tap of a double tap is not meant for it.
  useClosingNote(false);
  return (
    <View style={styles.row}>
      <View style={styles.name}>
        <AtomText text={name} fontProperty={{ fontTheme: 'headline_4' }} customStyles={styles.shrinking} />
        {onEdit && (
          <AtomPressable aria-label={`${ovStrings.edit} ${name}`} onPress={onEdit}>
            <Pencil size={16} color={themeColors.secondary} />
          </AtomPressable>
        )}
      </View>
      {action ? (
        <AtomPressable aria-label={`${action} ${name}`} onPress={onPress} style={styles.action}>
          <AtomText text={action} theme="link" fontProperty={{ fontTheme: 'headline_4' }} />
        </AtomPressable>
      ) : (
        <AtomText text={ovStrings.cannot_remove} fontProperty={greyFont} />
      )}
    </View>
  );
}

/**
 * `way` is a position in `column.way.options`, not a label: choosing the second option passes on
 * 1. The order of the options therefore carries meaning.
 */
type DrawerProps = { column: Column; setting: InvoiceSetting; onClose: () => void; onUpdate: (way: number) => void };

/** How a column is given. */
function DrawerColumnOption({ column, setting, onClose, onUpdate }: DrawerProps) {
  // The drawer is mounted anew for each opening, so it starts from the stored choice and forgets
  // one that was dismissed. A tap on an option changes only this state; nothing leaves the drawer
  // before the update button.
  const [way, setWay] = useState(chosenWay(column, setting));
  return (
    <MoleculeBottomDrawer isModalVisible modalTitle={column.label} closeButtonText={ovStrings.dismiss} onCloseModal={onClose}>
      <View role="radiogroup" aria-label={column.label} style={styles.options}>
        {column.way?.options.map((label, index) => (
          <MoleculeCheckboxGroup
            key={label}
            isRadio
            inpLabel={label}
            isChecked={index === way}
            containerStyles={styles.option}
            onPress={() => setWay(index)}
          />
        ))}
        <AtomButton state="primary" title={ovStrings.btn_update} onPress={() => onUpdate(way)} />
      </View>
    </MoleculeBottomDrawer>
  );
}

/**
 * `as const` keeps the theme name a literal type, which plain text in a constant object would
 * lose.
 */
const greyFont = { fontTheme: 'headline_4' as const, customStyle: { color: themeColors.gray4 } };

/**
 * Rows, actions and options have minimum heights rather than fixed ones, so a long name can wrap
 * and make its row grow. `shrinking` lets the name give way, so that the pencil beside it stays in
 * view.
 */
const styles = StyleSheet.create({
  section: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    backgroundColor: themeColors.gray,
  },
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    marginLeft: 16,
    paddingRight: 16,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray2,
  },
  name: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12 },
  shrinking: { flexShrink: 1 },
  action: { minHeight: 44, justifyContent: 'center' },
  options: { gap: 4, padding: 16 },
  option: { minHeight: 48, alignItems: 'center' },
});
