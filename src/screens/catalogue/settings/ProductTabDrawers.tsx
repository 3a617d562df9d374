/*
 * Holds the five drawers of the product tab and the question asked before an item moves to another
 * product. The parent owns which drawer is open; each choice closes its drawer through
 * `onOpen(null)` and then goes into the form. Four of them merely record a change that waits for
 * the update button. A chosen product takes another path: it is kept here until the user confirms,
 * and then it is saved at once.
 */
import { useState } from 'react';

import { DrawerShowBillWarnings } from '@/components/DrawerShowBillWarnings';
import { CategoryModal } from '@/components/CategoryModal';

import { FormModal } from '../FormModal';
import { ProductModal } from '../ProductModal';
import type { Product } from '../types';
import { CompanyModal, CompositionModal } from './pickers';
import type { SettingsForm } from './useSettingsForm';

/**
 * `null` stands for no open drawer.
 */
export type ProductTabDrawer = 'product' | 'company' | 'composition' | 'form' | 'category' | null;

type Props = {
  form: SettingsForm;
  open: ProductTabDrawer;
  onOpen: (drawer: ProductTabDrawer) => void;
};

/** Everything that the product's fields open. */
export function ProductTabDrawers({ form, open, onOpen }: Props) {
  const { settings, change, save } = form;
  // The product waiting for confirmation. Its presence alone shows the question, so clearing it is
  // also what hides the question.
  const [otherProduct, setOtherProduct] = useState<Product>();
  const close = () => onOpen(null);
  // The visibility and closing props of one drawer, derived from the single `open` value.
  const shown = (drawer: ProductTabDrawer) => ({ visible: open === drawer, onClose: close });
  const forgetProduct = () => setOtherProduct(undefined);
  return (
    <>
      <ProductModal
        {...shown('product')}
        existing_medicine_details={settings}
        onPress={(product) => {
          close();
          // Nothing in the form changes yet, so declining the question leaves no trace.
          setOtherProduct(product);
        }}
      />
      <DrawerShowBillWarnings
        modalTitle="Are you sure"
        isModalVisible={otherProduct !== undefined}
        warnings={['Do you want to switch the medicine ?']}
        onCloseModal={forgetProduct}
        onCheck={forgetProduct}
        onContinue={() => {
          forgetProduct();
          // `otherProduct` is a constant of this render and still holds the product after the
          // state has been cleared above. The form sends its other pending changes along with the
          // switch.
          save(otherProduct);
        }}
      />
      <CompanyModal
        {...shown('company')}
        onPress={({ medicine_company_id, medicine_company_name }) => {
          close();
          // Id and name change together under one flag; with the id alone the field would go on
          // showing the old company.
          change({ medicine_company_id, medicine_company_name }, 'update_medicine_company_id');
        }}
      />
      <CompositionModal
        {...shown('composition')}
        onPress={({ composition_id, composition_name }) => {
          close();
          change({ composition_id, composition_name }, 'update_composition_id');
        }}
      />
      <FormModal
        {...shown('form')}
        form={settings}
        onPress={({ medicine_form_id, medicine_form }) => {
          close();
          change({ medicine_form_id, medicine_form }, 'update_medicine_form_id');
        }}
      />
      <CategoryModal
        {...shown('category')}
        product={settings}
        hide_manage_category
        onPress={({ business_stock_category_id, category_name }) => {
          close();
          change({ business_stock_category_id, category_name }, 'update_business_stock_category_id');
        }}
      />
    </>
  );
}
