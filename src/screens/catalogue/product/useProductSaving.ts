import { useState } from 'react';

import { addMedicine, getMedicineSuggestions, type MedicineSuggestion } from '@/api/medicines';
import { useBusy } from '@/core/hooks/useBusy';
import { firstFailure } from '@/core/hooks/useForm';
import { useIsDrawn } from '@/core/hooks/useIsShown';
import { showFailure, useSuccess } from '@/core/messages';
import { pause } from '@/core/pause';
import { openRoute } from '@/navigation/navigation';
import { StockScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { selectedMedicine } from '@/store/medicineDetails';
import { selectStock } from '@/store/stock';

import { mappingScreens, returnProduct } from '../search/productSearch';
import type { Product } from '../types';
import { productChecks, type ProductForm } from './productForm';

export type ProductOwner = {
  /** The route of the calling flow decides what follows a success. */
  primaryScreen?: RouteName;
  /** In the stock list's flow: go on to a batch instead of back to the list. */
  open_add_batch?: boolean;
  /** Takes the product, so that nothing else follows. */
  onProductAdded?: (product: Product) => void;
  onClose?: () => void;
};

const SUGGESTIONS_SHOWN = 3;
const PAUSE_BEFORE_LEAVING = 100;

/** Creates the product, unless the user recognises one that exists, and leads on with it. */
export function useProductSaving(form: ProductForm, owner: ProductOwner) {
  const { primaryScreen, open_add_batch = false, onProductAdded, onClose } = owner;
  const [suggestions, setSuggestions] = useState<MedicineSuggestion[]>([]);
  const [batchProduct, setBatchProduct] = useState<Product>();
  // Whoever closes the drawer while it is busy wants no product any more, and must not be led elsewhere.
  const isOpen = useIsDrawn();
  const showSuccess = useSuccess();

  const isComplete = () => {
    const problem = firstFailure(form, productChecks);
    if (problem) showFailure(problem);
    return !problem;
  };

  const goOn = async (product: Product) => {
    if (!isOpen()) return;
    if (onProductAdded) return onProductAdded(product);
    store.dispatch(selectedMedicine(product));
    store.dispatch(selectStock(product));
    await pause(PAUSE_BEFORE_LEAVING);
    if (!isOpen()) return;
    if (primaryScreen && mappingScreens.includes(primaryScreen)) {
      onClose?.();
      returnProduct(product, primaryScreen);
    } else if (primaryScreen === StockScreens.ScrViewStocks && !open_add_batch) {
      onClose?.();
      openRoute(primaryScreen, { open_product_settings: true, productDetail: product });
    } else {
      setBatchProduct(product);
    }
  };

  /** One that was there already, as after a lost answer, goes on with the price typed now. */
  const goOnWithKnown = (product: Product) => goOn({ ...product, mrp: form.mrp });

  const add = async () => {
    if (!isComplete()) return;
    const { medicine_company_id, medicine_company_name } = form;
    const { data, statusCode, message } = await addMedicine({
      business_id: store.getState().business.business.business_id,
      medicine_company: {
        medicine_company_id: Number(medicine_company_id) > 0 ? medicine_company_id : undefined,
        medicine_company_name,
      },
      ...form,
    });
    const { medicine } = data;
    if (!medicine) return showFailure(message);
    const isNew = statusCode === 200;
    showSuccess(isNew ? 'Medicine Added' : message);
    await (isNew ? goOn : goOnWithKnown)(medicine);
  };

  const checkSuggestions = async () => {
    if (!isComplete()) return;
    const { medicine_name, medicine_company_name, medicine_company_id, medicine_primary_pack } = form;
    const { mrp, composition_name, composition_id, medicine_form_id } = form;
    const { data, statusCode, message } = await getMedicineSuggestions({
      medicine_name,
      medicine_company_name,
      medicine_company_id,
      medicine_primary_pack,
      mrp,
      composition_name,
      composition_id,
      medicine_form_id,
    });
    if (!isOpen()) return;
    if (statusCode !== 200) return showFailure(message);
    if (!data.medicine_suggestions?.length) return add();
    setSuggestions(data.medicine_suggestions.slice(0, SUGGESTIONS_SHOWN));
  };

  const [isBusy, run] = useBusy((step: () => Promise<void>) => step());
  const hideSuggestions = () => setSuggestions([]);
  return {
    isBusy,
    create: () => run(checkSuggestions),
    suggestions,
    hideSuggestions,
    /** With the product that the user recognised, or with null. */
    answerSuggestions: (product: Product | null) => {
      hideSuggestions();
      run(product ? () => goOnWithKnown(product) : add);
    },
    /** A batch of it is entered next. */
    batchProduct,
  };
}
