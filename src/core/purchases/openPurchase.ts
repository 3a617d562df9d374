import { navigateToStackThenPage, type ParamsOf, type QuickActionParams } from '@/navigation/navigation';
import { PurchaseScreens, RootStack } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { addNewPurchase, purchaseModel, updatePurchase, type PurchaseState } from '@/store/addPurchase';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

import { changePurchaseDistributor } from './purchaseDistributor';

/** Makes a saved purchase the open bill, to be read; the screen loads it. */
export function takeSavedPurchase(purchase_id: Identifier) {
  // An update alone would leave what an earlier purchase had beyond the model, such as its draft's id.
  store.dispatch(addNewPurchase());
  store.dispatch(updatePurchase({ view_mode: Mode.view, purchase_detail: { ...purchaseModel().purchase_detail, purchase_id } }));
}

/** Opens a saved purchase to be read. */
export function viewPurchase({ purchase_id }: { purchase_id?: Identifier | null }, params: ParamsOf<'ScrAddPurchase'> = {}) {
  if (!purchase_id) return;
  takeSavedPurchase(purchase_id);
  navigateToStackThenPage(RootStack.PurchaseStack, PurchaseScreens.ScrAddPurchase, false, params);
}

/** How a purchase can be entered; the texts are what the user reads, and the `uploadType` of the bill scan. */
export const PurchaseWay = {
  csv: 'Upload a CSV File',
  pdf: 'Upload a PDF File',
  picture: 'Scan a Bill Picture',
  manual: 'Add Bill Manually',
} as const;
export type PurchaseWay = (typeof PurchaseWay)[keyof typeof PurchaseWay];

type Start = {
  /** Whose bill it is. A PDF or a picture names its distributor itself. */
  distributor_detail?: PurchaseState['distributor_detail'];
  params?: QuickActionParams;
};

/** Begins a fresh purchase in the way that was chosen in `DrawerAddPurchase`. */
export function startPurchase(way: string, { distributor_detail, params }: Start = {}) {
  const open = (screen: RouteName, own?: object) =>
    navigateToStackThenPage(RootStack.PurchaseStack, screen, false, { ...own, ...params });
  store.dispatch(addNewPurchase());
  if (way === PurchaseWay.pdf || way === PurchaseWay.picture) {
    open(PurchaseScreens.ScrPurchaseBillScanPdfUpload, { uploadType: way });
    return;
  }
  if (distributor_detail) changePurchaseDistributor(distributor_detail);
  open(way === PurchaseWay.csv ? PurchaseScreens.ScrPurchaseImportCsvFile : PurchaseScreens.ScrAddPurchase);
}
