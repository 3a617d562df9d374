import { useState } from 'react';

import type { ImportedProduct } from '@/api/purchaseImport';
import { usualChoices, type Choices } from '@/screens/catalogue';

import type { CheckedForm } from './CheckedProduct';
import { mappedId, type CheckedLine, type ImportRow } from './importRow';

type Checked = {
  /** Of which the line was made. */
  row: ImportRow;
  /** The line to be, as made of its row, or as accepted. */
  product: CheckedLine;
  /** All that its form showed, once it was accepted. */
  form?: CheckedForm;
  /** How rate and discount were typed when it was left. */
  choices?: Choices;
};

/** What a bill says of the goods, whatever product they turn out to be. */
const BILLED = [
  'batch_no',
  'batch_expiry_date',
  'batch_expiry_date_format',
  'batch_mrp',
  'purchase_transaction_quantity',
  'purchase_transaction_free_quantity',
  'purchase_transaction_rate',
  'purchase_transaction_item_discount',
  'purchase_transaction_scheme',
  'purchase_transaction_scheme_quantity',
  'purchase_transaction_scheme_free_quantity',
] as const;

const billedIn = (product: ImportedProduct): ImportedProduct => Object.fromEntries(BILLED.map((name) => [name, product[name]]));

/** The batches of a bill while they are checked. The check outlasts a way back to the mapping. */
export function useBatchCheck() {
  const [checked, setChecked] = useState<Checked[]>([]);
  const [choices, setChoices] = useState(usualChoices);
  const ofRow = ({ key }: ImportRow) => checked.find(({ row }) => row.key === key);

  return {
    checked,
    /** The user's, from one product to the next. */
    choices,
    setChoices,
    change: (index: number, change: Partial<Checked>) =>
      setChecked((old) => old.map((one, place) => (place === index ? { ...one, ...change } : one))),
    clear: () => {
      setChecked([]);
      setChoices(usualChoices);
    },
    /** A row of another product than before gets a new line, but not the misread figures again. */
    corrected: (row: ImportRow): ImportRow => {
      const before = ofRow(row);
      return before ? { ...row, ...billedIn(before.form ?? before.row) } : row;
    },
    start: (rows: ImportRow[], lines: CheckedLine[]) =>
      setChecked(
        rows.map((row, place) => {
          const before = ofRow(row);
          const isSame = before?.form && before.product.medicine_id === mappedId(row);
          return isSame ? before : { row, product: lines[place], choices: before?.choices };
        }),
      ),
  };
}

export type BatchCheck = ReturnType<typeof useBatchCheck>;
