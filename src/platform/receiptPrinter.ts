import { requireOptionalNativeModule } from 'expo-modules-core';

/** The module in `modules/receipt-printer`. */
type Printer = {
  /** Gives null once it is printed, else what the user can do about it. */
  print(
    address: string,
    payload: string,
    cut: boolean,
    openDrawer: boolean,
    feedMm: number,
    dpi: number,
    widthMm: number,
    charactersPerLine: number,
  ): Promise<string | null>;
};

/** Sends a receipt to the Bluetooth printer, the first one that is paired. Rejects with a message for the user. */
export async function printReceipt(payload: string, openDrawer: boolean): Promise<void> {
  const printer = requireOptionalNativeModule<Printer>('ReceiptPrinter');
  if (!printer) throw new Error('Receipt printing is not available on this phone');
  const fault = await printer.print('', payload, true, openDrawer, 20, 203, 80, 42);
  if (fault) throw new Error(fault);
}
