import { memo, useEffect, useEffectEvent, type FC } from 'react';
import { View } from 'react-native';

import type { CustomerDetails } from '@/api/sales';
import { AtomText } from '@/components/AtomText';
import type { SaleDetail, SaleLine, SaleState } from '@/store/addSale';
import type { CustomerModal } from '@/store/customer';
import type { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

/**
 * Pieces of the bill that are still being built, by the names and properties that they will have. Until then a drawer
 * closes as soon as it opens.
 */

export const DoctorAndPrescription = () => null;

export const SaleBillDiscount: FC<{ showFailure: (text: string) => void }> = () => null;

export const SaleInvoiceAmounts: FC<{ mode: Mode }> = () => null;

type CardProps = {
  item: SaleLine;
  row_index: number;
  isLastItem: boolean;
  onEditBatchClicked: (line: SaleLine, index: number) => void;
};

export const CardAddSaleProduct = memo(function Line({ item }: CardProps) {
  return (
    <View style={{ padding: 16 }}>
      <AtomText text={item.medicine_name} />
    </View>
  );
});

const useClosing = (isOpen: boolean, onClose: () => void) => {
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (isOpen) close();
  }, [isOpen]);
  return null;
};

type Modal = { isModalVisible: boolean; onCloseModal: () => void };
type Drawer = { visible: boolean; onClose: () => void; fromScreen: string; navigation: object };

export const DrawerSaleHelpAndSettings = (props: Modal) => useClosing(props.isModalVisible, props.onCloseModal);

export const DrawerCustomerPendingAmount = (
  props: Modal & { customer?: Partial<CustomerDetails>; onSave: () => void },
) => useClosing(props.isModalVisible, props.onCloseModal);

export const CustomChargeDrawer = (
  props: Modal & { fromScreen: string; navigation: object; data: SaleDetail; onSave: (charge: SaleDetail) => void },
) => useClosing(props.isModalVisible, props.onCloseModal);

export const SelectBatchDrawer = (props: Drawer & { product: SaleLine; product_index: number }) =>
  useClosing(props.visible, props.onClose);

export const DrawerSelectPatient = (
  props: Drawer & {
    selected_customer: Partial<CustomerDetails> | CustomerModal;
    onPatientSelected: (patient: SaleState['patient_detail']) => void;
  },
) => useClosing(props.visible, props.onClose);

export const DrawerNewPosPaymentFlow = (
  props: Modal & {
    credit_transaction_id: Identifier;
    is_deep_link_initiated: boolean;
    is_quick_pos: boolean;
    navigateToInvoice: () => void;
  },
) => useClosing(props.isModalVisible, props.onCloseModal);
