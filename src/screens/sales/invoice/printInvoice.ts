/*
 * Prints an invoice by one of two ways, chosen by the paper size. The receipt way reports its
 * outcome as a value, and errors become its message.
 */
import type { PageSize, SaleInvoice } from '@/api/saleInvoices';
import { errorText } from '@/core/errorText';
import { requestPermission } from '@/platform/permissions';
import { printHtml } from '@/platform/print';
import { printReceipt } from '@/platform/receiptPrinter';

/** Paper goes through the system's own dialog; a receipt to the printer on the counter. */
export async function printInvoice(invoice: SaleInvoice, size: PageSize | '' | undefined, opensCashDrawer: boolean) {
  // The undefined result means that there is no outcome to report.
  if (size !== '3-inch') {
    await printHtml(invoice.invoice_html ?? '');
    return undefined;
  }
  try {
    // The second permission is asked for only once the first is granted.
    const isAllowed = (await requestPermission('bluetoothConnect')) && (await requestPermission('bluetoothScan'));
    if (!isAllowed) return { isDone: false, message: 'Please provide permissions related to Bluetooth' };
    await printReceipt(invoice.thermal_invoice ?? '', opensCashDrawer);
    return { isDone: true, message: 'Printing Done' };
  } catch (error) {
    return { isDone: false, message: errorText(error) };
  }
}
