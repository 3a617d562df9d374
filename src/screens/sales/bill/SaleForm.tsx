/*
 * Draws the part of a bill in the making that stands above its lines: who buys, whether it becomes
 * an invoice or a delivery challan, its number and date, and the ways to its products. The values
 * come from the open sale in the store and from the billing object that the screen hands in. A
 * press goes to the screen through billing or open, straight into the sale through
 * changeSaleDetail and changeSaleCustomer, or on to another screen through openRoute. The date is
 * a gate: without one, the GST choice, the doctor and the products are not offered.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Banknote from 'lucide-react-native/icons/banknote';

import type { CustomerDetails } from '@/api/sales';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { BillChoice } from '@/components/bill/BillChoice';
import { BillFact } from '@/components/bill/BillFact';
import { BillNumber } from '@/components/bill/BillNumber';
import { BillProducts } from '@/components/bill/BillProducts';
import { DueStrip } from '@/components/bill/DueStrip';
import { HintBand } from '@/components/HintBand';
import { showFailure } from '@/core/messages';
import { changeSaleDetail } from '@/core/sales/changeSale';
import { changeSaleCustomer } from '@/core/sales/saleCustomer';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { SalePurchaseScreens, SalesScreens, UniversalSearchScreens } from '@/navigation/routes';
import { DoctorAndPrescription } from '@/screens/doctors';
import { useAppSelector } from '@/store';

import { partyText, relationshipText } from './partyTexts';
import type { SaleKind } from './saleNumber';

export type Billing = {
  /** "Customer" as against "Cash Sale". */
  isForCustomer: boolean;
  /**
   * Records what the user chose. It has no effect while the sale has a customer, since hasCustomer
   * alone makes isForCustomer true.
   */
  choose: (isForCustomer: boolean) => void;
  hasCustomer: boolean;
  /** Of the customer, once they have come. */
  details?: Partial<CustomerDetails>;
  /** What he owes beside this bill. */
  due: number;
};

type Props = {
  billing: Billing;
  isRetailer: boolean;
  isEdit: boolean;
  onChangeKind: (kind: SaleKind) => void;
  /**
   * The screen holds one drawer at a time, so opening one takes the place of another.
   */
  open: (drawer: 'customer' | 'patient' | 'dues' | 'challan' | 'gst') => void;
};

/**
 * Uses nothing of the component, so it stands outside and is the same function at each draw.
 */
const searchProduct = () => openRoute(UniversalSearchScreens.ScrSearchProduct, { fromScreen: SalesScreens.ScrAddSales });

/** Who buys, which document it becomes, and the ways to its products. */
export function SaleForm({ billing, isRetailer, isEdit, onChangeKind, open }: Props) {
  const { bills, parties } = ovStrings;
  const { isForCustomer, hasCustomer } = billing;
  const detail = useAppSelector(({ addSale }) => addSale.sale_detail);
  // Compared with undefined instead of tested for truth, so that an id of 0 counts as chosen.
  const isCustomerChosen = useAppSelector(({ addSale }) => addSale.customer_detail.customer_id !== undefined);
  // An empty text counts as no date, just as undefined does.
  const hasDate = Boolean(detail.sale_invoice_date);

  // A sale that is being changed and has a customer does not get the choice between cash sale and
  // customer, so its kind of buyer cannot be switched here. A cash sale that is being changed
  // still gets it.
  return (
    <>
      <HintBand text={bills.fill_the_details} />
      <View style={styles.top} />
      {(!isEdit || !hasCustomer) && (
        <BillChoice
          title={bills.billing_to}
          options={[
            {
              label: bills.cash_sale,
              icon: Banknote,
              isChosen: !isForCustomer,
              // The choice alone would not do: as long as the sale has a customer, isForCustomer
              // stays true whatever was chosen. So the customer of the sale is changed as well, by
              // a call that names none.
              onPress: () => {
                billing.choose(false);
                changeSaleCustomer();
              },
            },
            {
              label: bills.customer,
              isChosen: isForCustomer,
              // Choosing only brings up the customer field. The drawer opens at once because a
              // customer must still be picked, and saving is refused until then.
              onPress: () => {
                billing.choose(true);
                open('customer');
              },
            },
          ]}
        />
      )}
      {isForCustomer && <CustomerFields {...{ billing, isRetailer, open }} />}
      <BillChoice
        title={bills.sale_type}
        link={{ text: parties.what_is_this, onPress: () => open('challan') }}
        options={[
          {
            label: bills.invoice,
            isChosen: !detail.sale_is_challan,
            // The kind is not written with changeSaleDetail here. The screen gives its drawers the
            // same handler, so a change made there and one made here take the same path.
            onPress: () => onChangeKind({ sale_is_challan: false }),
          },
          {
            label: bills.delivery_challan,
            isChosen: Boolean(detail.sale_is_challan),
            onPress: () => onChangeKind({ sale_is_challan: true }),
          },
        ]}
      />
      <NumberAndDate />
      {hasDate && !isRetailer && isCustomerChosen && (
        <BillFact
          label={bills.add_invoice}
          value={detail.sale_with_gst ? parties.with_gst : parties.without_gst}
          mark={<RowArrow size={16} color={themeColors.secondary} />}
          onPress={() => open('gst')}
        />
      )}
      {hasDate && isForCustomer && isRetailer && <DoctorAndPrescription />}
      {hasDate && <BillProducts onSearch={searchProduct} onScan={() => openRoute(SalePurchaseScreens.ScrScanToAddProduct)} />}
    </>
  );
}

/**
 * The texts are built from the customer on the sale, but billing.hasCustomer decides whether they
 * appear. A name that stands on the sale while hasCustomer is false leaves the field with its
 * placeholder.
 */
function CustomerFields({ billing, isRetailer, open }: Pick<Props, 'billing' | 'isRetailer' | 'open'>) {
  const { bills } = ovStrings;
  const customer = useAppSelector(({ addSale }) => addSale.customer_detail);
  const patient = useAppSelector(({ addSale }) => addSale.patient_detail);
  // Tested against 0, so a negative balance would bring up the strip too. With a due, the field
  // above gives up its round bottom and its margin, and the strip joins onto it.
  const hasDue = billing.due !== 0;

  const customerText = partyText({
    name: customer.customer_name,
    gender: customer.customer_gender,
    age: customer.customer_age_in_years,
  });
  // Without a patient name this is empty, even if an age or gender is known. The patient field
  // then falls back on customerText, so the customer is shown as his own patient.
  const patientText = patient.patient_name
    ? partyText({ name: patient.patient_name, gender: patient.patient_gender, age: patient.patient_age })
    : '';
  // The fetched details win over what the sale carries. Because of ??, a fetched false stays
  // false, and the sale's own value is used just while nothing has come.
  const relationship = relationshipText(patient, {
    customer_name: customer.customer_name,
    customer_is_business: billing.details?.customer?.customer_is_business ?? customer.customer_is_business,
  });

  // Without a customer the patient field is still drawn, but pressing it tells the user to pick
  // the customer first and opens no drawer.
  return (
    <View style={styles.fields}>
      <AtomTextGroupInput
        componentTitle={bills.customer}
        isRequired
        inpPlaceholder={bills.add_customer}
        inpValue={billing.hasCustomer ? customerText : ''}
        isKeyboardOpenOnClick
        rightIcon={<RowArrow />}
        onPress={() => open('customer')}
        removeBottomBorderRadius={hasDue}
        {...(hasDue && { marginBottom: 0 })}
      />
      {hasDue && <DueStrip amount={INR(billing.due)} onPress={() => open('dues')} />}
      {isRetailer && (
        <>
          <AtomTextGroupInput
            componentTitle={bills.patient}
            isRequired
            inpPlaceholder={bills.add_patient}
            inpValue={billing.hasCustomer ? patientText || customerText : ''}
            isKeyboardOpenOnClick
            rightIcon={<RowArrow />}
            onPress={() => (billing.hasCustomer ? open('patient') : showFailure('Please Select a Customer '))}
            {...(relationship && { marginBottom: 4 })}
          />
          <AtomText text={relationship} fontProperty={relationshipFont} marginBottom={24} />
        </>
      )}
    </View>
  );
}

const relationshipFont = { fontTheme: 'headline_5' as const, customStyle: { color: themeColors.secondary } };

/** A proposed number is fixed. While there is none, one can be typed. */
function NumberAndDate() {
  const number = useAppSelector(({ addSale }) => addSale.sale_detail.sale_invoice_no);
  const date = useAppSelector(({ addSale }) => addSale.sale_detail.sale_invoice_date);
  // Keeps the field open while it is typed in. Typing "A12" makes the number non-empty at "A",
  // which would disable the field after one character if isTyping did not hold it open. Once the
  // field is left, the typed number is as fixed as a proposed one.
  const [isTyping, setIsTyping] = useState(false);
  return (
    <BillNumber
      number={{
        isRequired: true,
        inpValue: number,
        isDisabled: Boolean(number) && !isTyping,
        onFocus: () => setIsTyping(true),
        onBlur: () => setIsTyping(false),
        onChangeText: (sale_invoice_no) => changeSaleDetail({ sale_invoice_no }),
      }}
      date={date}
      onChangeDate={(sale_invoice_date) => changeSaleDetail({ sale_invoice_date })}
    />
  );
}

const styles = StyleSheet.create({
  top: { height: 16 },
  fields: { paddingHorizontal: 16 },
});
