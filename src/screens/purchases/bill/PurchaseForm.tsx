import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { BillChoice } from '@/components/bill/BillChoice';
import { BillFact } from '@/components/bill/BillFact';
import { BillNumber } from '@/components/bill/BillNumber';
import { BillProducts } from '@/components/bill/BillProducts';
import { DueStrip } from '@/components/bill/DueStrip';
import { HintBand } from '@/components/HintBand';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { changePurchaseDetail } from '@/core/purchases/changePurchase';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR, readAmount } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { PurchaseScreens, UniversalSearchScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';

import { useDuplicateBill } from './useDuplicateBill';

type Props = { open: (drawer: 'dues' | 'challan' | 'gst') => void };

export const searchDistributor = () =>
  openRoute(UniversalSearchScreens.ScrSearchDistributor, { toScreen: PurchaseScreens.ScrAddPurchase });

const searchProduct = () => openRoute(UniversalSearchScreens.ScrSearchProduct, { fromScreen: PurchaseScreens.ScrAddPurchase });

/** Who sends the goods, with which document, and the ways to its products. */
export function PurchaseForm({ open }: Props) {
  const { bills, parties } = ovStrings;
  const distributor = useAppSelector(({ addPurchase }) => addPurchase.distributor_detail);
  const isChallan = useAppSelector(({ addPurchase }) => Boolean(addPurchase.purchase_detail.purchase_is_challan));
  const withGst = useAppSelector(({ addPurchase }) => Boolean(addPurchase.purchase_detail.purchase_with_gst));
  const due = readAmount(distributor.distributor_due_amount);
  const isOwed = due < 0;

  return (
    <>
      <HintBand text={bills.fill_the_details} />
      <View style={styles.distributor}>
        <AtomTextGroupInput
          componentTitle="Distributor"
          isRequired
          inpPlaceholder="Search To Add Distributor"
          inpValue={distributor.distributor_name}
          isKeyboardOpenOnClick
          rightIcon={
            <View style={styles.marks}>
              <TagMedicineVerified isVerified={distributor.is_verified} />
              <RowArrow />
            </View>
          }
          onPress={searchDistributor}
          removeBottomBorderRadius={isOwed}
          {...(isOwed && { marginBottom: 0 })}
        />
        {isOwed && <DueStrip isOwed amount={INR(-due)} onPress={() => open('dues')} />}
      </View>
      {distributor.distributor_id ? (
        <>
          <BillChoice
            title={parties.purchase_type}
            link={{ text: parties.what_is_this, onPress: () => open('challan') }}
            options={[
              {
                label: bills.invoice,
                isChosen: !isChallan,
                onPress: () => changePurchaseDetail({ purchase_is_challan: false }),
              },
              {
                label: bills.delivery_challan,
                isChosen: isChallan,
                onPress: () => changePurchaseDetail({ purchase_is_challan: true }),
              },
            ]}
          />
          <BillFact
            label={parties.purchase_invoice_with_gst}
            value={withGst ? parties.with_gst : parties.without_gst}
            mark={<RowArrow size={16} color={themeColors.secondary} />}
            onPress={() => open('gst')}
          />
          <NumberAndDate />
          {/* Room for what the number is criticised for. */}
          <View style={styles.gap} />
          <BillProducts onSearch={searchProduct} onScan={() => openRoute(PurchaseScreens.ScrScanToAddProduct)} />
        </>
      ) : null}
    </>
  );
}

/** Apart from the rest, as its every key stroke changes the bill. */
function NumberAndDate() {
  const number = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.purchase_invoice_no);
  const date = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.purchase_invoice_date);
  const { check, duplicate } = useDuplicateBill();
  return (
    <BillNumber
      number={{
        isRequired: true,
        isCapitalizedInput: true,
        inpPlaceholder: 'Invoice No',
        inpValue: number,
        showErrorTooltip: !number,
        incorrectTooltip: duplicate && duplicate === number ? 'Duplicate Invoice No.' : undefined,
        onChangeText: (purchase_invoice_no) => changePurchaseDetail({ purchase_invoice_no }),
        onTypeComplete: check,
      }}
      isDateRequired
      date={date}
      onChangeDate={(purchase_invoice_date) => changePurchaseDetail({ purchase_invoice_date })}
    />
  );
}

const styles = StyleSheet.create({
  distributor: { paddingTop: 16, paddingHorizontal: 16 },
  gap: { height: 8 },
  marks: { flexDirection: 'row', alignItems: 'center', gap: 4 },
});
