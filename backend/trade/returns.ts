import { enter, takeNumber, toPaise, type Entry, type Movement } from '../books.ts';
import type { Records } from '../records.ts';
import type { Writer } from './payments.ts';

type SaleReturn = {
  sale_return_id?: number;
  /** The next one of the series if it is left out. */
  credit_note_no?: string;
  customer_id: number;
  patient_id?: number;
  date: string;
  /** In rupees. */
  amount: number;
  remarks?: string;
  /** A note made on the phone moves no goods. */
  is_external_entry: boolean;
  goods?: { batch_id: number; units: number; rate: number }[];
  /** What the business earned by the goods, in paise. */
  profit?: number;
};

/** Saves a sale return, new or changed. Gives its id. */
export function saveSaleReturn(records: Records, writer: Writer, saleReturn: SaleReturn): number {
  const { customer_id, patient_id, date, amount, remarks = '', is_external_entry, goods = [], profit = 0 } = saleReturn;
  const saved = {
    business_id: writer.business_id,
    customer_id,
    patient_id,
    sale_return_date: date,
    sale_return_amount: amount,
    is_external_entry,
    remarks,
    business_user_id: writer.business_user_id,
  };
  let { sale_return_id } = saleReturn;
  if (sale_return_id === undefined) {
    const credit_note_no =
      saleReturn.credit_note_no ?? takeNumber(records, writer.business_id, 'credit_note', 'CN/');
    sale_return_id = records.insert('sale_returns', { ...saved, credit_note_no });
  } else {
    const { credit_note_no } = saleReturn;
    records.update('sale_returns', { ...saved, ...(credit_note_no && { credit_note_no }) }, 'sale_return_id', sale_return_id);
    records.run('DELETE FROM sale_return_lines WHERE sale_return_id = ?', sale_return_id);
  }
  for (const line of goods) records.insert('sale_return_lines', { sale_return_id, ...line });
  const paise = toPaise(amount);
  const entries: Entry[] = [
    { book: 'customer', account_id: customer_id, amount: -paise, bill: { kind: 'sale_return', id: sale_return_id } },
    { book: 'sales', amount: -paise },
    { book: 'profit', amount: -profit },
  ];
  const movements: Movement[] = goods.map(({ batch_id, units }) => ({ batch_id, units }));
  enter(records, { kind: 'sale_return', id: sale_return_id, date, ...writer }, { entries, movements });
  return sale_return_id;
}
