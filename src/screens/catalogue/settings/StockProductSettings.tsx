/*
 * Reads the settings of one stock item into `record` and offers them in a drawer with up to three
 * tabs. Each tab has its own form over that shared record, and all forms save through
 * `updateStock`, which reports the outcome to the user and tells the form whether its changes were
 * taken. The forms live above the tabs, so changes survive a change of tab. Closing depends on
 * saving: a first attempt during a save waits for the answer, and a successful switch of product
 * closes the drawer by itself.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { getStockSettings, updateStockSettings, type ProductSettings } from '@/api/stockSettings';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';
import { isPermissionAllowed } from '@/core/values';
import { useAppSelector } from '@/store';
import type { Identifier } from '@/store/types';

import type { Product } from '../types';
import { ProductSettingsTabs, SettingsTab } from './ProductSettingsTabs';
import { useSettingsForm, type UpdateSettings } from './useSettingsForm';

type Props = {
  visible?: boolean;
  stockDetail: Product;
  /** The route of the screen around: only from the stock list can the item move to another product. */
  fromScreen?: string;
  /** With `true` and the settings after the item has moved to another product. */
  onClose: (isSwitched?: true, settings?: ProductSettings) => void;
};

/** What a business keeps for one stock item, to be read and changed. */
export const StockProductSettings = ({ visible, ...props }: Props) =>
  // Changes must never reach another item than the one for which they were made.
  visible ? <OpenSettings key={`${props.stockDetail.medicine_id} ${props.stockDetail.stock_id}`} {...props} /> : null;

/**
 * Stands in `record` until a read succeeds. Having no `stock_id`, it also keeps `updateStock` from
 * sending anything.
 */
const NO_RECORD: ProductSettings = {};
/**
 * Shaped like an answer of the server, so `load` can treat an item without stock as it treats a
 * failed read.
 */
const NOT_IN_STOCK = { data: [], statusCode: 404, message: 'Product Not in Stock' };
/**
 * Milliseconds between a successful switch and the closing of the drawer, during which the success
 * message has already been issued.
 */
const CLOSING_DELAY = 400;

const readSettings = async (stock_id?: Identifier) => (stock_id ? getStockSettings(stock_id) : NOT_IN_STOCK);

function OpenSettings({ stockDetail, fromScreen, onClose }: Props) {
  const { medicine_id, stock_id } = stockDetail;
  const isScreenInFront = useScreenFocus();
  const [record, setRecord] = useState(NO_RECORD);
  // Without a `stock_id` there is no request to wait for, so the skeleton is left out from the
  // start.
  const [isLoading, setIsLoading] = useState(Boolean(medicine_id && stock_id));
  const [hasFailed, setFailed] = useState(false);
  const [switched, setSwitched] = useState<ProductSettings>();
  // Set when the user wants to leave during a save. A ref, because `updateStock` has to see the
  // current value after its `await`, not the one from the render in which it started.
  const isLeaving = useRef(false);
  const showOwnFailure = useOwnFailure(true);
  const showSuccess = useSuccess();

  const load = () =>
    readSettings(stock_id).then(({ data, statusCode, message }) => {
      setIsLoading(false);
      setFailed(statusCode !== 200);
      // A successful but empty list counts as no record, and a later update is then refused with
      // "Product Not in Stock".
      if (statusCode === 200) setRecord(data[0] ?? NO_RECORD);
      else showOwnFailure(message);
    });
  // Lets the effect below run once per mount and still call the current `load`. Another item gets
  // a new key and thus a new mount, so the effect needs no dependencies.
  const start = useEffectEvent(() => {
    if (medicine_id) void load();
  });
  useEffect(() => start(), []);

  // The promised boolean matters to the form: `true` clears the flags that were sent, `false`
  // keeps them for the next attempt and, after a switch, brings the old product back.
  const updateStock: UpdateSettings = async (settings, flags, source) => {
    if (!record.stock_id) {
      showFailure(NOT_IN_STOCK.message);
      return false;
    }
    // `source` comes with a switch only, so the former product's id is passed just in that case.
    const { statusCode, message } = await updateStockSettings(record.stock_id, flags, settings, source?.medicine_id);
    void trackMarketingEvent(MarketingEvent.Stock_EditStockDetail_Updated);
    // 200 gives a message of our own. 201 also counts as taken but shows the server's message, if
    // there is one. Any other status is a failure.
    if (statusCode === 200) {
      showSuccess(source ? 'Medicine switch successful' : 'Updated Successfully');
      if (source) setSwitched(settings);
    } else if (statusCode !== 201) showFailure(message);
    else if (message) showSuccess(message);
    const isTaken = statusCode === 200 || statusCode === 201;
    if (isTaken && isLeaving.current && !source) onClose();
    // Reset after each answer, so after a refusal the next press of back during a save waits
    // again.
    isLeaving.current = false;
    return isTaken;
  };

  // Each call keeps separate changes and flags. The three calls are written out because hooks must
  // run in the same order in each render.
  const forms = {
    [SettingsTab.product]: useSettingsForm(record, updateStock),
    [SettingsTab.discount]: useSettingsForm(record, updateStock),
    [SettingsTab.orderbook]: useSettingsForm(record, updateStock),
  };

  const isSaving = Object.values(forms).some((form) => form.isSaving);
  const close = () => {
    if (switched) onClose(true, switched);
    // Whoever presses "Update" and goes still has to hear of a refusal. Pressed again, back waits for nothing.
    else if (isSaving && !isLeaving.current) isLeaving.current = true;
    else onClose();
  };
  // Gives the timer the `close` of the latest render without making it a dependency, which would
  // start the delay anew with each render.
  const closeSwitched = useEffectEvent(close);
  useEffect(() => {
    if (!switched) return;
    const timer = setTimeout(() => closeSwitched(), CLOSING_DELAY);
    // Leaving by hand before the delay is over unmounts the drawer and stops the timer, so the
    // host isn't told twice.
    return () => clearTimeout(timer);
  }, [switched]);

  // Try again is offered only with a `stock_id`; without one a new read would give the same 404,
  // so the tabs stay and the message explains.
  return (
    <MoleculeBottomDrawer
      // Gives way to the screen on which a category is added. What was typed is kept here meanwhile.
      isModalVisible={isScreenInFront}
      isFullHeight
      hasOwnScroll
      disableTouchOutsideToClose
      modalTitle={`Settings : ${record.medicine_name ?? ''}`}
      onCloseModal={close}
    >
      {hasFailed && stock_id ? (
        <MoleculeTryAgain
          onTryAgain={() => {
            setFailed(false);
            setIsLoading(true);
            void load();
          }}
        />
      ) : (
        <Tabs>
          {(tabId) => <ProductSettingsTabs tabId={tabId} form={forms[tabId]} is_loading={isLoading} fromScreen={fromScreen} />}
        </Tabs>
      )}
    </MoleculeBottomDrawer>
  );
}

/**
 * Keeps which tab is open. After a failed read this component is replaced, so a retry begins on
 * the product tab again.
 */
function Tabs({ children }: { children: (tabId: SettingsTab) => React.ReactNode }) {
  const [open, setOpen] = useState<SettingsTab>(SettingsTab.product);
  // Without this permission the discount tab is left out of the headings and of the panels alike,
  // since both are made from `tabs`.
  const seesMargins = useAppSelector(() => isPermissionAllowed('stock_margin_view'));
  const tabs = [
    { id: SettingsTab.product, label: 'Product' },
    ...(seesMargins ? [{ id: SettingsTab.discount, label: 'Discount' }] : []),
    { id: SettingsTab.orderbook, label: 'Orderbook' },
  ];
  return (
    <>
      <MoleculeTabs tabs={tabs} selected={open} onSelect={setOpen} />
      <MoleculeTabPanels ids={tabs.map(({ id }) => id)} selected={open} onSelect={setOpen}>
        {children}
      </MoleculeTabPanels>
    </>
  );
}
