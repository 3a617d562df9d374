/*
 * Draws one line of the sale as a card with its figures, its profit and its actions. How the bill
 * is viewed and priced comes from the store, the line comes as a prop, and both go into
 * saleLineFigures and saleLineProfit. An edit is handed to the parent with the row's index, while
 * a deletion changes the lines of the sale directly.
 */
import { memo, useState } from 'react';
import Info from 'lucide-react-native/icons/info';

import { AtomPressable } from '@/components/AtomPressable';
import { BillLineCard } from '@/components/bill/BillLineCard';
import { DrawerDiscountInfo } from '@/components/bill/DrawerDiscountInfo';
import { placeOf } from '@/core/bills/linePlaces';
import { changeLines } from '@/core/sales/changeLines';
import { lineContext } from '@/core/sales/lineContext';
import { namesGst, SalesAnalytics, salesBusinessType } from '@/core/sales/SalesAnalytics';
import { themeColors } from '@/core/theme';
import { isPermissionAllowed, readDecimal } from '@/core/values';
import { useAppSelector } from '@/store';
import type { SaleLine } from '@/store/addSale';
import { Mode } from '@/store/modes';

import { withLineAt } from '../line/billLines';
import { saleLineFigures, saleLineProfit } from './saleLineFigures';

type Props = {
  item: SaleLine;
  row_index: number;
  isLastItem: boolean;
  /** Must stay the same function, or every change of the bill draws all lines again. */
  onEditBatchClicked: (line: SaleLine, index: number) => void;
};

/**
 * The place is looked up in the lines as they are when the change runs. A row index from the last
 * drawing could point to another line by then. The undefined stands where a new line would be
 * given.
 */
const deleteLine = (line: SaleLine) => changeLines((lines) => withLineAt(lines, placeOf(lines, line), undefined, lineContext()));

/** One line of the open sale. `memo`, as a list draws its rows anew whenever anything around them changes. */
export const CardAddSaleProduct = memo(function CardAddSaleProduct(props: Props) {
  const { item, row_index, onEditBatchClicked } = props;
  const [isRangeShown, setRangeShown] = useState(false);
  const businessType = useAppSelector(salesBusinessType);
  // A viewed sale passes no edits to the card, so its lines can be neither edited nor deleted.
  const isView = useAppSelector(({ addSale }) => addSale.view_mode === Mode.view);
  const withGst = useAppSelector(({ addSale }) => Boolean(addSale.sale_detail.sale_with_gst));
  const isNamed = useAppSelector(namesGst);
  const hasQuantityScheme = useAppSelector(({ businessProfile }) =>
    Boolean(businessProfile.sale_setting.add_scheme_wrt_sale_qty),
  );
  // A challan shows no profit, whatever the user may see. Elsewhere the permission decides.
  const showsProfit = useAppSelector(
    ({ addSale }) => !addSale.sale_detail.sale_is_challan && isPermissionAllowed('sale_profit_view'),
  );

  const amounts = new SalesAnalytics(businessType);
  const context = { businessType, withGst, namesGst: isNamed, hasQuantityScheme };
  // Both bounds must read as numbers: 5 and 10 give a range, 5 and a missing maximum that reads as
  // NaN give none. A bound that reads as 0 still counts.
  const hasRange = [item.min_sale_discount, item.max_sale_discount].every((bound) => !Number.isNaN(readDecimal(bound)));
  // The figure is found by its label, so this text must match the one that saleLineFigures gives.
  // If they differ, the button for the discount range vanishes without an error.
  const figures = saleLineFigures(item, amounts, context).map((figure) =>
    figure.label === 'Rate' && hasRange
      ? {
          ...figure,
          mark: (
            <AtomPressable aria-label="Discount range" onPress={() => setRangeShown(true)} style={{ borderRadius: 7 }}>
              <Info size={14} color={themeColors.gray4} />
            </AtomPressable>
          ),
        }
      : figure,
  );

  return (
    <>
      <BillLineCard
        line={item}
        figures={figures}
        result={showsProfit && saleLineProfit(item, amounts, context)}
        isLast={props.isLastItem}
        edits={isView ? undefined : { onEdit: () => onEditBatchClicked(item, row_index), onDelete: () => deleteLine(item) }}
      />
      {isRangeShown && <DrawerDiscountInfo isModalVisible data={item} onCloseModal={() => setRangeShown(false)} />}
    </>
  );
});
