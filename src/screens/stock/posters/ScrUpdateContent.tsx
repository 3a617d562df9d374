/*
 * Edits the discount, the ribbon and the description of a poster and leads to the product search.
 * Typed texts stay in local state, laid over the template from the store, and the fields show the
 * result. Confirming dispatches the merged template and opens the editing screen, whose poster is
 * built from it. The product comes straight from the store and isn't part of what is confirmed.
 */
import { useState } from 'react';
import { View } from 'react-native';

import type { Product } from '@/api/stock';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { HintBand } from '@/components/HintBand';
import { fieldRows } from '@/components/inputs/fieldRows';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { toTitleCase, type Amount } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { StockScreens, UniversalSearchScreens } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { selectPromoTemplate } from '@/store/template';

const { stock: texts } = ovStrings;

/** What a poster says. It counts once it is confirmed; a product that is picked counts at once. */
export function ScrUpdateContent() {
  const { selectedTemplate, selectedMedicine } = useAppSelector((state) => state.template);
  // The cast adds `stock_mrp`, which the price field shows when `mrp` is missing or 0.
  const product = selectedMedicine as Product & { stock_mrp?: Amount };
  // Holds only the fields that were typed in. The others keep following the template in the store.
  const [edits, setEdits] = useState<{ discount?: string; ribbon?: string; offer_description?: string }>({});
  // The order matters, as the later spread wins: with a stored discount of 10 and a typed 15, the
  // form has 15 and the stored ribbon. A field that was emptied holds an empty text, which also
  // wins; `posterPage` then puts its own default on the poster.
  const form = { ...selectedTemplate, ...edits };

  // Gives an input its value and its handler, to be spread into it. A missing value becomes an
  // empty text.
  const field = (name: keyof typeof edits) => ({
    inpValue: form[name] ?? '',
    // Works on the previous edits, so a change to one field keeps the others.
    onChangeText: (text: string) => setEdits((old) => ({ ...old, [name]: text })),
  });
  const confirm = () => {
    // Without a product id nothing is stored and the screen stays open, with the typed texts still
    // in place.
    if (!product.medicine_id) return showFailure('Please add Product');
    store.dispatch(selectPromoTemplate(form));
    openRoute(StockScreens.ScrEditSharing);
  };
  return (
    <MoleculeScreen title={texts.update_content} scrolls bottomButton={{ title: ovStrings.btn_confirm, onPress: confirm }}>
      <HintBand text={texts.template_note} />
      <View style={[fieldRows.block, fieldRows.first]}>
        <AtomTextGroupInput
          componentTitle={texts.product_name}
          isRequired
          isKeyboardOpenOnClick
          rightIcon={<RowArrow />}
          inpValue={toTitleCase(product.medicine_name)}
          onPress={() => openRoute(UniversalSearchScreens.ScrSearchProduct, { fromScreen: StockScreens.ScrUpdateContent })}
        />
        <View style={fieldRows.row}>
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle={texts.product_mrp}
              inpPlaceholder={texts.mrp}
              isRequired
              isDisabled
              inpValue={product.mrp || product.stock_mrp}
            />
          </View>
          <View style={fieldRows.half}>
            <AtomTextGroupInput componentTitle={texts.discount} inpPlaceholder={texts.discount} {...field('discount')} />
          </View>
        </View>
        <AtomTextGroupInput
          componentTitle={texts.ribbon}
          inpPlaceholder={texts.enter_ribbon}
          componentDescription={texts.ex_limited_offer}
          inpKeyboardType="default"
          maxCharacterCount={13}
          {...field('ribbon')}
        />
        <AtomTextGroupInput
          componentTitle={texts.offer_description}
          inpPlaceholder={texts.enter_description}
          componentDescription={texts.ex_offer_description}
          inpKeyboardType="default"
          maxCharacterCount={36}
          {...field('offer_description')}
        />
      </View>
    </MoleculeScreen>
  );
}
