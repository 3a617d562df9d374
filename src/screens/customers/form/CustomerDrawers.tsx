/*
 * Connects each detail drawer to the one customer record that the parent form holds. The name in
 * opened decides which drawer is visible, and every edit travels back through onChange as a
 * partial record. Where a drawer uses other names or shapes, the values are converted on the way
 * in and out. There is no state here and nothing is sent from here: saving remains with the
 * parent.
 */
import { AddEmailId } from '@/components/AddEmailId';
import { DrawerAddAddress } from '@/components/DrawerAddAddress';
import { DrawerAddBankDetails } from '@/components/DrawerAddBankDetails';
import { DrawerAddOpeningBalance } from '@/components/DrawerAddOpeningBalance';
import { DrawerAddGenderAge } from '@/components/party/DrawerAddGenderAge';
import { DrawerDefaultDiscount } from '@/components/party/DrawerDefaultDiscount';
import { ovStrings } from '@/core/strings';

import { fromAddress, toAddress, type CustomerRecord, type DetailDrawer } from '../customerForm';
import { DrawerAddCreditDetails } from './DrawerAddCreditDetails';
import { DrawerAddCustomerDiscount } from './DrawerAddCustomerDiscount';
import { DrawerAddFssai } from './DrawerAddFssai';
import { DrawerAddGSTINDetails } from './DrawerAddGSTINDetails';
import { DrawerChangeCustomerType } from './DrawerChangeCustomerType';
import { DrawerSelectSalesRoute } from '../routes/DrawerSelectSalesRoute';

type Props = {
  customer: CustomerRecord;
  /**
   * A retailer has no sales route drawer, and the flag also goes into the conversion of an edited
   * address.
   */
  isOfRetailer: boolean;
  /**
   * A single name rather than a flag for each drawer, so two cannot be visible together; null
   * hides them all.
   */
  opened: DetailDrawer | null;
  onClose: () => void;
  /** How many saves failed: a colleague can have deleted the route meanwhile, so the routes are read again. */
  failures: number;
  /**
   * Carries just the fields that a drawer deals with, so the receiver must merge them into the
   * record and not replace it.
   */
  onChange: (changes: Partial<CustomerRecord>) => void;
};

/**
 * The keys are present with undefined so that a merge wipes the names of the former route.
 * dist_sales_route_id is not among them because taking a customer off sets it to null, which
 * JSON.stringify keeps while it drops undefined.
 */
const NO_ROUTE = { route_id: undefined, route_name: undefined, area_id: undefined, area_name: undefined };

/**
 * The drawers in which the details of a customer are edited. Closed they keep what was typed last, so all of them are
 * there as long as the form is.
 */
export function CustomerDrawers({ customer, isOfRetailer, opened, onClose, failures, onChange }: Props) {
  // Gives a drawer its visibility and its way to close. With opened at 'bank', only frame('bank')
  // yields true. The names must match those the form sets, or a drawer would never show.
  const frame = (drawer: DetailDrawer) => ({ isModalVisible: opened === drawer, onCloseModal: onClose });
  // Fills gaps for the bank drawer without touching the record. The ?? lets a stored false for
  // business_current_acc stand and uses true only for null or undefined; || would turn that false
  // into true.
  const bank = {
    confirm_business_acc_no: customer.confirm_business_acc_no ?? '',
    business_acc_no: customer.business_acc_no ?? '',
    business_current_acc: customer.business_current_acc ?? true,
    business_acc_holder: customer.business_acc_holder ?? '',
    bank_name: customer.bank_name,
    bank_branch_name: customer.bank_branch_name,
    bank_branch_ifsc_code: customer.bank_branch_ifsc_code ?? '',
    business_bank_detail_upi: customer.business_bank_detail_upi,
  };
  // An emptied email becomes undefined instead of an empty text. The key on the route drawer makes
  // React discard it and mount a new one when failures goes from 0 to 1, which also drops whatever
  // state it held.
  return (
    <>
      <DrawerChangeCustomerType
        {...frame('type')}
        modalTitle={ovStrings.parties.change_customer_type}
        isBusiness={customer.customer_is_business ?? false}
        onChangeCustomerType={(customer_is_business) => onChange({ customer_is_business })}
      />
      <DrawerAddGenderAge
        {...frame('gender')}
        customer={customer}
        onSaveCustomer={(person) => onChange(person as Partial<CustomerRecord>)}
      />
      <DrawerAddGSTINDetails {...frame('gstin')} customer={customer} onSaveCustomer={onChange} />
      <DrawerDefaultDiscount
        {...frame('discount')}
        customer={customer}
        onSaveCustomer={({ customer_discount, customer_reference_no }) => onChange({ customer_discount, customer_reference_no })}
      />
      <DrawerAddCustomerDiscount {...frame('order discount')} customer={customer} onSaveCustomer={onChange} />
      <DrawerAddAddress
        {...frame('address')}
        data={toAddress(customer)}
        onSave={(address) => onChange(fromAddress(address, isOfRetailer))}
      />
      <AddEmailId
        {...frame('email')}
        data={{ email: customer.customer_email, mail_invoice_csv: customer.mail_invoice_csv }}
        onSaveCustomer={({ email }) => onChange({ customer_email: email || undefined })}
      />
      <DrawerAddBankDetails {...frame('bank')} bankDetails={bank} onSaveCustomer={onChange} />
      <DrawerAddCreditDetails {...frame('credit')} customer={customer} onSaveCreditDetails={onChange} />
      <DrawerAddFssai {...frame('fssai')} customer={customer} onSaveCustomer={onChange} />
      <DrawerAddOpeningBalance
        {...frame('balance')}
        data={{
          openingBalance: customer.customer_opening_balance,
          openingBalanceDate: customer.customer_opening_balance_date,
        }}
        onSave={({ openingBalance, openingBalanceDate }) =>
          onChange({
            customer_opening_balance: openingBalance,
            customer_opening_balance_date: openingBalanceDate as string | undefined,
          })
        }
      />
      {!isOfRetailer && (
        <DrawerSelectSalesRoute
          key={failures}
          {...frame('route')}
          route_id={customer.dist_sales_route_id}
          onTakeOff={() => onChange({ dist_sales_route_id: null, ...NO_ROUTE })}
          onSelectSalesRoute={(picked) => {
            // The route has an as_read of its own. Merged into the customer it would overwrite his
            // as_read, which the form keeps from the last save, so it is taken out first.
            const { as_read: _, ...route } = picked;
            // The id is stored under two names: picking a route with route_id 7 also sets
            // dist_sales_route_id to 7, and the latter is what the drawer gets back as its current
            // route.
            onChange({ ...route, dist_sales_route_id: route.route_id });
            onClose();
          }}
        />
      )}
    </>
  );
}
