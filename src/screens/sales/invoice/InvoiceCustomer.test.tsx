/*
 * Renders the customer block with pairs of billed and current GSTIN, and checks whether the hint
 * to save the bill again appears.
 */
import { screen } from '@testing-library/react-native';

import type { SaleInvoice } from '@/api/saleInvoices';
import { renderScreen } from '@test/renderScreen';

import { InvoiceCustomer } from './InvoiceCustomer';

jest.mock('@/navigation/navigation');

const [billed, corrected] = ['09AAPFT1188Q1Z4', '09AAPFT1188R1Z2'];

// The columns are the case, the sale, the customer's GSTIN now and whether the hint shows. Null
// and an empty string both count as no GSTIN, while a sale without the buyer_gstin key says
// nothing about the paper and gives no hint.
test.each<[string, SaleInvoice['sale_detail'], string | undefined, boolean]>([
  ['corrected', { buyer_gstin: billed }, corrected, true],
  ['new', { buyer_gstin: null }, corrected, true],
  ['taken away', { buyer_gstin: billed }, undefined, true],
  ['the same', { buyer_gstin: billed }, billed, false],
  ['still missing', { buyer_gstin: null }, '', false],
  ['registered as it was', { buyer_gstin: billed, e_invoice_status_code: 1 }, corrected, false],
  ['not told by the back end', {}, corrected, false],
])(
  'where the GSTIN on the paper is not that of the customer, its bill has to be saved again: %s',
  async (_, sale, gstin, isTold) => {
    await renderScreen(<InvoiceCustomer customer={{ customer_id: 4, customer_gstin: gstin }} sale={sale} isRetail={false} />);
    expect(screen.queryByText(/Save the bill again/) !== null).toBe(isTold);
  },
);
