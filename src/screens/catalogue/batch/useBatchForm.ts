import { useEffect, useEffectEvent, useState } from 'react';

import type { FoundBatch } from '@/api/stock';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { useRefusal } from '@/core/refusals';
import { readAmount } from '@/core/values/money';
import { PurchaseScreens, RootStack } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';
import { Mode } from '@/store/modes';

import {
  DiscountKind,
  GstChoice,
  openingBatch,
  termsInBill,
  type BatchContext,
  type BatchFlow,
  type BatchForm,
} from './batchForm';
import { proposedRates, schemePercent, untypedRate } from './batchRates';
import { useBatchLists, type BatchLists } from './useBatchLists';

export type Opening = {
  /** The product, stock item, batch or purchase line to start from. */
  batch_data: BatchForm;
  baseScreen: BatchFlow | undefined;
  /** "edit" corrects the batch `batch_id`. */
  primaryMode: Mode;
  /** With `primaryMode` "add", "edit" corrects a line of the purchase. */
  secondaryMode: Mode;
};

type SchemeQuantity = 'purchase_transaction_scheme_quantity' | 'purchase_transaction_scheme_free_quantity';

/** How purchase rate and discount are typed. */
export type Choices = Pick<BatchContext, 'gstChoice' | 'discountKind'>;
export const usualChoices: Choices = { gstChoice: GstChoice.excluding, discountKind: DiscountKind.percent };

export function useBatchForm(opening: Opening) {
  const { baseScreen } = opening;
  const isPurchase = baseScreen === PurchaseScreens.ScrAddPurchase;
  useEffect(() => {
    void trackMarketingEvent(isPurchase ? MarketingEvent.Purchase_AddNewBatch_Landed : MarketingEvent.Stock_AddNewBatch_Landed);
  }, [baseScreen, isPurchase]);
  return useBatchFields(opening, useBatchLists(baseScreen));
}

/** The batch being edited, what its figures depend on, and what each field does to it. */
export function useBatchFields(opening: Opening, lists: BatchLists, choices = usualChoices) {
  const { batch_data, baseScreen, primaryMode, secondaryMode } = opening;
  const business = useAppSelector((state) => state.business.business);
  const currentStack = useAppSelector((state) => state.addBatchModes.currentStack);
  const purchase_with_gst = useAppSelector((state) => state.addPurchase.purchase_detail.purchase_with_gst === true);
  const sale_with_gst = useAppSelector((state) => state.addSale.sale_detail.sale_with_gst === true);
  const isPurchase = baseScreen === PurchaseScreens.ScrAddPurchase;

  const { saleSettings, hsnCodes, gstRates, loadHsnCodes } = lists;
  const {
    form: typed,
    change,
    key,
  } = useGivenForm(openingBatch(batch_data, { business, isPurchase, primaryMode, secondaryMode }));
  const [gstChoice, setGstChoice] = useState<GstChoice>(choices.gstChoice);
  const [discountKind, setDiscountKind] = useState<DiscountKind>(choices.discountKind);
  // The opening whose selling rates were last proposed here, and not typed since.
  const [proposedFor, setProposedFor] = useState<string>();
  // The opening whose purchase rate was typed.
  const [rateTypedFor, setRateTypedFor] = useState<string>();
  const [picked, setPicked] = useState<FoundBatch>();

  const isLocked = useRefusal('discounts') !== undefined && isRetailer(business) && !isPurchase;
  // Whoever picks a batch and types another number means another batch: the goods must not go to the picked one.
  const knownNumber = picked?.batch_id ? picked.batch_no : batch_data.batch_no;
  const isOtherBatch = primaryMode === Mode.add && Boolean(knownNumber) && typed.batch_no !== knownNumber;
  const batch_id = isOtherBatch ? undefined : typed.batch_id;
  const isGstChoiceOffered =
    currentStack === RootStack.StockStack || (currentStack === RootStack.PurchaseStack ? purchase_with_gst : sale_with_gst);
  const context: BatchContext = {
    business,
    isPurchase,
    purchase_with_gst,
    gstChoice: isGstChoiceOffered ? gstChoice : GstChoice.excluding,
    discountKind,
    saleSettings,
    isLocked,
  };
  const form = { ...typed, ...untypedRate({ ...typed, batch_id }, context) };

  const withProposed = (changes: BatchForm, changed: BatchContext) => ({
    ...changes,
    ...proposedRates({ ...form, batch_id, ...changes }, changed),
  });
  const propose = (changes: BatchForm, changed = context) => {
    change(withProposed(changes, changed));
    setProposedFor(key);
  };
  // Typed and stored rates stay when something else changes on which proposals depend.
  const followWith = (changes: BatchForm, changed = context) =>
    change(proposedFor === key ? withProposed(changes, changed) : changes);
  const followSettings = useEffectEvent(() => followWith({}));
  useEffect(() => {
    if (saleSettings) followSettings();
  }, [saleSettings]);

  const typeMrp = (mrp: string) => propose({ batch_mrp: mrp, batch_sale_rate: mrp });
  const typePurchaseRate = (rate: string) => {
    setRateTypedFor(key);
    propose({ purchase_transaction_rate: rate, batch_net_purchase_rate: rate, ...(!isPurchase && { purchase_with_gst: true }) });
  };
  const takeCalculated = (record: BatchForm) => {
    change(record);
    setProposedFor(undefined);
  };
  const typeSellingRate = (rate: string) => {
    takeCalculated({ batch_sale_rate: rate, batch_price_to_retailer: rate });
  };
  const chooseGst = (choice: GstChoice) => {
    setGstChoice(choice);
    followWith({}, { ...context, gstChoice: choice });
  };

  const chooseGstRate = (batch_gst_rate: number) => followWith({ batch_gst_rate });
  const takeHsnCode = (hsn_code: BatchForm['hsn_code']) => {
    const match = hsnCodes.find((known) => known.hsn_code === hsn_code);
    followWith({ hsn_code, ...(match && { hsn_code_id: match.hsn_code_id, batch_gst_rate: match.hsn_gst_rate }) });
  };
  const typeHsnCode = (text: string) => {
    takeHsnCode(text);
    // Without the list no code is valid, and the batch could not be saved before the form was opened again.
    if (hsnCodes.length === 0) loadHsnCodes();
  };
  const followHsnCodes = useEffectEvent(() => {
    if (form.hsn_code !== batch_data.hsn_code) takeHsnCode(form.hsn_code);
  });
  useEffect(() => {
    if (hsnCodes.length > 0) followHsnCodes();
  }, [hsnCodes]);
  const typeExpiry = (date: string | null) => {
    const [year = '', month] = date?.split('-') ?? [];
    change({
      batch_expiry_date: date ?? '',
      batch_expiry_month: month ? String(Number(month) - 1) : '',
      batch_expiry_year: year,
    });
  };
  const typeScheme = (name: SchemeQuantity, text: string) => {
    const quantity = { [name]: text };
    change({ ...quantity, purchase_transaction_scheme: schemePercent({ ...form, ...quantity }) });
  };
  const typeSchemePercent = (text: string) =>
    change({
      purchase_transaction_scheme: text,
      purchase_transaction_scheme_quantity: '',
      purchase_transaction_scheme_free_quantity: '',
    });
  /** Ties a field that takes any other number to the form. */
  const numberField = (name: keyof BatchForm) => ({
    inpValue: form[name] as string,
    onChangeText: (text: string) => change({ [name]: text }),
  });

  /** Of what lies on the shelf. Where some is missing, a count of packs or of loose units stands for the whole batch. */
  const countField = (name: 'number_of_packs' | 'loose_units') => {
    const other = name === 'number_of_packs' ? 'loose_units' : 'number_of_packs';
    const isMissing = readAmount(form[other]) < 0;
    return { ...numberField(name), onChangeText: (text: string) => change({ [name]: text, ...(isMissing && { [other]: '' }) }) };
  };

  /** A batch of the product found by its number, or a new number alone, which so empties a purchase rate that was not typed. */
  const takeBatch = (found: FoundBatch) => {
    const { batch_purchase_rate: rate, batch_net_purchase_rate } = found;
    const isRateTyped = rateTypedFor === key;
    const stored = isPurchase
      ? { purchase_transaction_rate: rate || batch_net_purchase_rate }
      : { batch_net_purchase_rate: rate };
    const { purchase_transaction_rate, batch_net_purchase_rate: typedRate } = form;
    const rates = isRateTyped ? { purchase_transaction_rate, batch_net_purchase_rate: typedRate } : stored;
    // A stored rate is without GST.
    const choice = found.batch_id && !isRateTyped ? GstChoice.excluding : context.gstChoice;
    setGstChoice(choice);
    setPicked(found);
    const isNewLine = isPurchase && secondaryMode !== Mode.edit;
    const terms = isNewLine ? termsInBill(store.getState().addPurchase.products_purchased, form, found.batch_no) : undefined;
    // Free packs of a known batch would get it a new price.
    if (terms || found.batch_id) change({ ...found, ...terms, ...rates });
    else propose({ ...found, ...rates }, { ...context, gstChoice: choice });
  };

  return {
    form,
    /** Of the batch that is meant, if it is known. */
    batch_id,
    context,
    gstRates,
    isGstChoiceOffered,
    change,
    typeMrp,
    typePurchaseRate,
    typeSellingRate,
    takeCalculated,
    chooseGst,
    chooseGstRate,
    chooseDiscountKind: setDiscountKind,
    typeHsnCode,
    typeExpiry,
    typeScheme,
    typeSchemePercent,
    numberField,
    countField,
    takeBatch,
  };
}

export type BatchFormState = ReturnType<typeof useBatchForm>;
