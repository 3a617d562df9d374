import { readAmount, roundOffDecimals, type Amount } from './money';

type BatchScheme = {
  temp_transaction_scheme_quantity?: Amount;
  temp_transaction_scheme_free_quantity?: Amount;
};
type SchemeSettings = { add_scheme_wrt_sale_qty?: boolean; sale_scheme_type?: string };

/**
 * A typed scheme lowers the price of its line, also once the settings let free packs follow from the billed ones. Such a
 * following scheme only says how many come free.
 */
export const hasOwnScheme = ({ sale_scheme_percent }: { sale_scheme_percent?: Amount }) => readAmount(sale_scheme_percent) !== 0;

// Sums like 2.7 + 0.3 may land a trace above the whole number, and would then be rounded up to the next.
const settle = (value: number) => roundOffDecimals(value, 6);

/** The part of a scheme that the rest of the quantity earns: quarters ("fhq") or halves ("fh"). */
function earnedFraction(type: string | undefined, rest: number): number {
  if (type === 'fh') return rest >= 0.4 ? 0.5 : 0;
  if (rest > 0.6) return 0.75;
  if (rest >= 0.4) return 0.5;
  return rest >= 0.2 ? 0.25 : 0;
}

/** The paid and the free quantity when a distributor types `quantity` of a batch that has a scheme. */
export function getQtyAndFreeQtyConsideringScheme<Quantity extends number | string = number>(
  quantity: Quantity | 0 = 0,
  freeQuantity: Quantity | 0 = 0,
  scheme: BatchScheme | null = {},
  settings: SchemeSettings | null = {},
): { qty: Quantity | number; free_qty: Quantity | number } {
  const schemeQuantity = readAmount(scheme?.temp_transaction_scheme_quantity);
  if (!settings?.add_scheme_wrt_sale_qty || schemeQuantity <= 0) return { qty: quantity, free_qty: freeQuantity };

  const typed = readAmount(quantity);
  const freePerScheme = readAmount(scheme?.temp_transaction_scheme_free_quantity);
  const type = settings.sale_scheme_type;
  if (type === 'f') {
    return { qty: quantity, free_qty: settle(freePerScheme * Math.floor(settle(typed / schemeQuantity))) };
  }

  const earns = (type === 'fh' && typed >= Math.floor(schemeQuantity / 2)) || (type === 'fhq' && typed >= schemeQuantity / 4);
  if (!earns) return { qty: quantity, free_qty: 0 };

  const schemes = roundOffDecimals(typed / schemeQuantity);
  const whole = Math.floor(schemes);
  const free_qty = settle(freePerScheme * (whole + earnedFraction(type, roundOffDecimals(schemes - whole))));
  return { qty: settle(Math.ceil(settle(typed + free_qty)) - free_qty), free_qty };
}
