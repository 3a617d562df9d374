import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { getSaleInvoice, type InvoiceRoute, type PageSize, type SaleInvoice } from '@/api/saleInvoices';
import { getReceiptSetting } from '@/api/settings';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';

/** What is on the screen: the sale, and the page size for which it was rendered. */
type Shown = { sale_id: InvoiceRoute['sale_id']; pageSize: PageSize | ''; invoice: SaleInvoice };

/** The invoice of the route's sale. Another sale starts without anything of the last one. */
export function useSaleInvoice(route: InvoiceRoute) {
  const { sale_id } = route;
  const isFocused = useScreenFocus();
  const [shown, setShown] = useState<Shown>();
  const [failure, setFailure] = useState<string>();
  const [pageSize, setPageSize] = useState<PageSize | ''>('');
  const hasChosen = useRef(false);
  /** The business's own size, as the last reply had it. */
  const ownSize = useRef<PageSize | ''>(undefined);
  const [opensCashDrawer, setOpensCashDrawer] = useState(false);
  const { isSlow, ask } = useNewestReply();
  const showOwnFailure = useOwnFailure();
  const current = shown?.sale_id === sale_id ? shown : undefined;

  const load = (size: PageSize | '') =>
    ask(getSaleInvoice(route, size), ({ data, statusCode, message }) => {
      if (statusCode !== 200) {
        // The mark goes back to the page that still stands there. A receipt comes with every reply.
        if (current && size !== '3-inch') setPageSize(current.pageSize || (ownSize.current ?? ''));
        setFailure(message);
        // In place of a missing invoice the screen says it itself.
        if (current) showOwnFailure(message);
        return;
      }
      setFailure(undefined);
      setShown({ sale_id, pageSize: size, invoice: data });
      const newSize = data.invoice?.invoice_page_size ?? '';
      if (newSize === ownSize.current) return;
      ownSize.current = newSize;
      // Nobody has chosen yet: the business's own size counts, also when its settings have just been changed.
      if (!hasChosen.current) startWith(newSize);
      else readPrinter();
    });

  const readPrinter = () =>
    void getReceiptSetting().then(({ data, statusCode }) => {
      if (statusCode !== 200) return;
      setOpensCashDrawer(data.thermal_invoice?.invoice_thermal_open_cash_drawer === true);
      // What the user has pressed meanwhile stays. Every reply holds the receipt too.
      if (data.thermal_invoice?.invoice_thermal_default_printer && !hasChosen.current) setPageSize('3-inch');
    });
  const startWith = (size: PageSize | '') => {
    setPageSize(size);
    void load(size);
    readPrinter();
  };

  const reload = useEffectEvent(() => {
    void load(pageSize);
    // At the first visit the invoice comes first; later ones may follow a change of the settings.
    if (ownSize.current !== undefined) readPrinter();
  });
  useEffect(() => {
    if (sale_id && isFocused) reload();
  }, [sale_id, isFocused]);

  return {
    invoice: current?.invoice,
    /** Of a receipt the last reply is as good as the next. */
    shownSize: pageSize === '3-inch' ? pageSize : current?.pageSize,
    pageSize,
    failure: current ? undefined : failure,
    isLoading: isSlow,
    opensCashDrawer,
    choosePageSize: (size: PageSize) => {
      hasChosen.current = true;
      setPageSize(size);
      void load(size);
    },
    tryAgain: () => {
      setFailure(undefined);
      void load(pageSize);
    },
  };
}
