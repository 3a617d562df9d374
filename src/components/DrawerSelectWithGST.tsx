/*
 * Asks whether a bill carries a GST number and reports the answer as a boolean. The outer
 * component deals with the drawer and the heading, while the inner one keeps the marked answer to
 * itself until the button is pressed. Only then does the answer go up to the caller, and the
 * drawer is asked to close.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { GstBillPicture, PurchaseInvoicePicture } from '@/components/art/BillPictures';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { AtomButton } from './AtomButton';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';
import { MoleculeCheckboxGroup } from './MoleculeCheckboxGroup';

type Props = DrawerProps & {
  isGst?: boolean;
  heading?: string;
  onChangeGstType: (withGst: boolean) => void;
};

/** The owner names the bill; only this one has texts and a picture of its own. */
const PURCHASE_INVOICE = 'Purchase Invoice';

/**
 * A missing isGst counts as false, so the second answer is marked at first, and a change from
 * undefined to false does not start the choice afresh.
 */
export function DrawerSelectWithGST({ isGst = false, heading, onChangeGstType, ...drawer }: Props) {
  return (
    <MoleculeBottomDrawer {...drawer} modalTitle={heading ?? ovStrings.parties.check_distributor_bill}>
      {/* The key starts the choice afresh for a new value. */}
      <GstChoice
        key={String(isGst)}
        isGst={isGst}
        isPurchaseInvoice={heading === PURCHASE_INVOICE}
        onUpdate={(withGst) => {
          // The caller has the answer before the drawer is asked to close, and gets it even where
          // no onCloseModal was given.
          onChangeGstType(withGst);
          drawer.onCloseModal?.();
        }}
      />
    </MoleculeBottomDrawer>
  );
}

type ChoiceProps = { isGst: boolean; isPurchaseInvoice: boolean; onUpdate: (withGst: boolean) => void };

function GstChoice({ isGst, isPurchaseInvoice, onUpdate }: ChoiceProps) {
  const { parties } = ovStrings;
  // The prop is read only on the first draw, which is why the key above is needed: without it,
  // isGst going from false to true would leave the old answer marked. Two radio buttons share this
  // one boolean, so exactly one of them is marked at a time.
  const [withGst, setWithGst] = useState(isGst);
  const Picture = isPurchaseInvoice ? PurchaseInvoicePicture : GstBillPicture;
  return (
    <View style={{ padding: 16, gap: 24 }}>
      <View style={{ height: 180, borderRadius: 12, backgroundColor: themeColors.blueAccentBgSec }}>
        <Picture />
      </View>
      <View role="radiogroup" style={{ gap: 16 }}>
        <MoleculeCheckboxGroup
          isRadio
          isChecked={withGst}
          onPress={() => setWithGst(true)}
          inpLabel={isPurchaseInvoice ? parties.purchase_invoice_has_gst_no : parties.bill_has_gst_no}
          description={isPurchaseInvoice ? parties.purchase_invoice_gst_registered : parties.disributor_is_gst_registered}
        />
        <MoleculeCheckboxGroup
          isRadio
          isChecked={!withGst}
          onPress={() => setWithGst(false)}
          inpLabel={isPurchaseInvoice ? parties.purchase_invoice_has_no_gst : parties.bill_has_no_gst}
          description={isPurchaseInvoice ? parties.purchase_invoice_not_gst_registered : parties.disributor_is_not_gst_registered}
        />
      </View>
      <AtomButton state="primary" title={ovStrings.btn_update} onPress={() => onUpdate(withGst)} />
    </View>
  );
}
