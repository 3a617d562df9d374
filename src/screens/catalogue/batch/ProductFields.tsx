/*
 * Draws the upper part of the form: the product, the place where it lies if that is asked for, and
 * the batch number with its expiry. What is typed goes straight into the batch; the only state
 * here is whether the location section is open. LocationField and NumberFields need no more than
 * the batch and a few handlers, so they can also stand without the rest.
 */
import { useState } from 'react';
import { View } from 'react-native';
import ChevronRight from 'lucide-react-native/icons/chevron-right';

import { DATE_TYPES } from '@/components/AtomDateInput';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { fieldRows } from '@/components/inputs/fieldRows';
import { RackField } from '@/components/inputs/RackField';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { MoleculeDateInputGroup } from '@/components/MoleculeDateInputGroup';
import { ProductHead } from '@/components/ProductHead';
import type { FieldOrder } from '@/core/hooks/useFieldOrder';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { Mode } from '@/store/modes';

import { hasLocationField } from './batchForm';
import type { BatchFormState, Opening } from './useBatchForm';

type Props = {
  batch: BatchFormState;
  opening: Opening;
  inOrder: FieldOrder;
  /**
   * Handed on to NumberFields, which calls it only while the form has no batch_id.
   */
  onSearchBatch: () => void;
  /**
   * Reached from the product name's row, which shows when a batch is edited and there is no
   * location field.
   */
  onSwitchProduct: () => void;
};

/** The product, where it lies, and which batch of it this is. */
export function ProductFields({ batch, opening, inOrder, onSearchBatch, onSwitchProduct }: Props) {
  const { form } = batch;
  // Closed at first. The block below has the style of a first block only while this is false; once
  // the section is open, the location's own block comes first and has that style.
  const [isLocationOpen, setIsLocationOpen] = useState(false);
  // False for the one screen that hasLocationField names; an absent baseScreen counts as having
  // the field. The row for switching the product requires this to be false, so the two are not
  // shown together.
  const hasLocation = hasLocationField(opening.baseScreen);
  // ProductHead gets just the six fields listed in its product, so anything more that it should
  // draw has to be added to that list.
  return (
    <>
      <ProductHead
        // The whole form would have it drawn again with every character typed.
        product={{
          medicine_name: form.medicine_name,
          medicine_company_name: form.medicine_company_name,
          medicine_is_verified: form.medicine_is_verified,
          prescription_type: form.prescription_type,
          front_medicine_image_url: form.front_medicine_image_url,
          back_medicine_image_url: form.back_medicine_image_url,
        }}
      />
      {hasLocation && <LocationField batch={batch} isOpen={isLocationOpen} onOpen={() => setIsLocationOpen(!isLocationOpen)} />}
      <View style={[fieldRows.block, !isLocationOpen && fieldRows.first]}>
        {!hasLocation && opening.primaryMode === Mode.edit && (
          <AtomTextGroupInput
            componentTitle={ovStrings.stock.product_name}
            isRequired
            isKeyboardOpenOnClick
            inpValue={form.medicine_name}
            rightIcon={<ChevronRight size={24} color={themeColors.dark} />}
            onPress={onSwitchProduct}
          />
        )}
        <NumberFields batch={batch} inOrder={inOrder} onSearchBatch={onSearchBatch} />
      </View>
    </>
  );
}

/**
 * The caller holds isOpen and has to flip it in onOpen, or the section stays as it is. An empty
 * stock_location makes the row an offer to add one, and what is typed is stored in capitals:
 * "a-12" becomes "A-12".
 */
type LocationProps = { batch: BatchFormState; isOpen: boolean; onOpen: () => void };

/** Where the product lies: a section's row, and its field while that is open. */
export const LocationField = ({ batch: { form, change }, isOpen, onOpen }: LocationProps) => (
  <>
    <MoleculeAccordion
      label={ovStrings.stock.stock_location}
      isActionTextVisible={!form.stock_location}
      actionText={ovStrings.add}
      valueText={form.stock_location}
      isExpanded={isOpen}
      onExpand={onOpen}
    />
    {isOpen && (
      <View style={[fieldRows.block, fieldRows.first]}>
        <RackField inpValue={form.stock_location} onChangeText={(text) => change({ stock_location: text.toUpperCase() })} />
      </View>
    )}
  </>
);

type NumberProps = Pick<Props, 'batch' | 'inOrder'> & {
  /** Without it the number is typed in place. */
  onSearchBatch?: () => void;
};

/**
 * The batch number and its expiry, side by side. The number has two ways of working: with a search
 * given and no batch_id yet, a press leads to the search; otherwise it is edited in the field.
 * isKeyboardOpenOnClick and onPress both depend on that condition and have to change together. The
 * number is kept in capitals, so "ab12" is stored as "AB12". The expiry asks for month and year,
 * with "01" standing in for the day.
 */
export const NumberFields = ({ batch: { form, change, typeExpiry }, inOrder, onSearchBatch }: NumberProps) => (
  <View style={fieldRows.row}>
    <View style={fieldRows.half}>
      <AtomTextGroupInput
        componentTitle={ovStrings.stock.batch_no}
        isRequired
        inpKeyboardType="default"
        isCapitalizedInput
        // A new batch starts with a look at those that are there already.
        isKeyboardOpenOnClick={Boolean(onSearchBatch) && !form.batch_id}
        inpValue={form.batch_no}
        onChangeText={(text) => change({ batch_no: text.toUpperCase() })}
        onPress={() => {
          // A batch with an id has been found already, so pressing its number starts no new
          // search. Where no search was given, the press does nothing here.
          if (!form.batch_id) onSearchBatch?.();
        }}
      />
    </View>
    <View style={fieldRows.half}>
      <MoleculeDateInputGroup
        heading={ovStrings.stock.batch_expiry_date}
        isRequired
        format={DATE_TYPES.MM_YY}
        default_day="01"
        value={form.batch_expiry_date}
        onChangeText={typeExpiry}
        {...inOrder('expiry')}
      />
    </View>
  </View>
);
