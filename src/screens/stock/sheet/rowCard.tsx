/*
 * Chooses for a tab the function that draws one row, together with what a tap on it does. Batches
 * and substitutes are handed back to the caller, purchases and sales open their document, a
 * timeline row is judged by the ids it carries, and distributors have no tap. While a bill is
 * being typed, sales cannot be opened from here.
 */
import type { ReactElement } from 'react';

import type { SaleSettings } from '@/api/business';
import type { StockBatch } from '@/api/stock';
import { DetailTab, type DetailRow, type StockSubstitute } from '@/api/stockDetails';
import { viewPurchase } from '@/core/purchases/openPurchase';
import { ifAllowed } from '@/core/refusals';
import { viewSale } from '@/core/sales/openSale';
import { backToHere } from '@/navigation/navigation';
import { StockScreens } from '@/navigation/routes';

import { CardStockBatches } from '../cards/CardStockBatches';
import { CardStockSubstitutes } from '../cards/CardStockSubstitutes';
import { CardStockDistributor, CardStockPurchase, CardStockSales, CardStockTimeline } from '../cards/tradeCards';

type Options = {
  /** A bill is being typed underneath: no other may take its place. */
  isOverSale?: boolean;
  sale_settings?: SaleSettings;
  onBatch: (batch: StockBatch) => void;
  onSubstitute: (substitute: StockSubstitute) => void;
  tell: (text: string) => void;
};

/** How the rows of a tab are drawn; most lead to the document behind them. */
export function rowCard(tab: DetailTab, options: Options): (row: DetailRow) => ReactElement {
  const { isOverSale, sale_settings, onBatch, onSubstitute, tell } = options;
  // The way back is taken at the tap, not when the cards are built.
  const openSale = (row: DetailRow) => viewSale(row, { fromScreen: StockScreens.ScrViewStocks, ...backToHere() });
  const openPurchase = ifAllowed('purchase_view', (row: DetailRow) => viewPurchase(row, backToHere()));
  // The order matters: a row with both `sale_return_id` and `sale_id` gets the message instead of
  // opening the sale. A row with none of the three ids asked about is treated as a purchase.
  const openDocument = (row: DetailRow) => {
    if (row.sale_return_id) tell('Sale Return is Available on Desktop');
    else if (row.purchase_return_id) tell('Purchase Return is Available on Desktop');
    else if (row.sale_id) openSale(row);
    else openPurchase(row);
  };

  // The type demands an entry for each tab, so a new tab does not compile until it has a card.
  const cards: Record<DetailTab, (row: DetailRow) => ReactElement> = {
    [DetailTab.batches]: (row) => <CardStockBatches data={row} sale_settings={sale_settings} onItemClicked={onBatch} />,
    [DetailTab.purchases]: (row) => <CardStockPurchase data={row} onItemClicked={() => openPurchase(row)} />,
    [DetailTab.sales]: (row) => <CardStockSales data={row} onItemClicked={isOverSale ? undefined : () => openSale(row)} />,
    // Over a bill, a row with a sale and no sale return loses its tap. Returns without a sale
    // still give their message and purchases still open.
    [DetailTab.timeline]: (row) => (
      <CardStockTimeline
        data={row}
        onItemClicked={isOverSale && row.sale_id && !row.sale_return_id ? undefined : () => openDocument(row)}
      />
    ),
    [DetailTab.substitutes]: (row) => <CardStockSubstitutes data={row} onItemClicked={onSubstitute} />,
    [DetailTab.distributors]: (row) => <CardStockDistributor data={row} />,
  };
  return cards[tab];
}
