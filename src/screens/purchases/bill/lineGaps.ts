import { PurchaseScreens } from '@/navigation/routes';
import { validateAddBatch } from '@/screens/catalogue';
import type { PurchaseState } from '@/store/addPurchase';
import { Mode } from '@/store/modes';

/** What its lines lack, all at once: those of a file come without having been through a form. */
export const gapsIn = ({ view_mode, products_purchased }: PurchaseState) =>
  products_purchased.flatMap((line) => {
    const { message } = validateAddBatch(line, PurchaseScreens.ScrAddPurchase);
    return message && view_mode === Mode.add ? `${line.medicine_name}: ${message}` : [];
  });
