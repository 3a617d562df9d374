import { requireOptionalNativeModule } from 'expo-modules-core';

type Printer = {
  print(
    address: string,
    payload: string,
    cut: boolean,
    openDrawer: boolean,
    feedMm: number,
    dpi: number,
    widthMm: number,
    charactersPerLine: number,
  ): Promise<void>;
};

/** Sends a receipt to the Bluetooth printer, the first one that is paired. Rejects with a message for the user. */
export async function printReceipt(payload: string, openDrawer: boolean): Promise<void> {
  const printer = requireOptionalNativeModule<Printer>('ReceiptPrinter');
  if (!printer) throw new Error('Receipt printing is not available on this phone');
  await printer.print('', payload, true, openDrawer, 20, 203, 80, 42);
}
