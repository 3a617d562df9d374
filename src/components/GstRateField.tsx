/*
 * Offers GST rates in a dropdown, turning numbers into percent labels for display and handing the
 * chosen number back to the caller.
 */
import { ovStrings } from '@/core/strings';
import { readDecimal, roundOffDecimals, type Amount } from '@/core/values';

import { SPACE_BELOW_FIELD } from './inputs/fieldProps';
import { MoleculeDropdown } from './MoleculeDropdown';

type Props = {
  heading?: string;
  isRequired?: boolean;
  /** In percent, as the chosen one. */
  rates: number[];
  rate?: Amount;
  onSelect: (rate: number) => void;
};

/**
 * A rate that cannot be read as a number gives an empty label instead of "NaN%". List and
 * selection both use this function, so the same rate reads the same in both.
 */
const labelOf = (rate: Amount) => (Number.isNaN(readDecimal(rate)) ? '' : `${roundOffDecimals(rate)}%`);

/** One of the GST rates that exist. */
export const GstRateField = ({ heading = ovStrings.stock.batch_gst_rate, isRequired, rates, rate, onSelect }: Props) => (
  <MoleculeDropdown
    heading={heading}
    isRequired={isRequired}
    isBorder
    placeholder="Ex 12%"
    data={rates.map((choice) => ({ rate: choice, label: labelOf(choice) }))}
    bindLabel="label"
    selectedItem={{ label: labelOf(rate) }}
    onSelect={(choice) => onSelect(choice.rate)}
    marginBottom={SPACE_BELOW_FIELD}
  />
);
