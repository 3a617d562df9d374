import { store } from '@/store';
import { updateAddSaleState, type SaleState } from '@/store/addSale';
import type { Customer } from '@/store/customer';
import type { Identifier } from '@/store/types';

import { changeSale } from './changeSale';

/** A row of the customer search: a patient's row carries his customer's fields too. */
type SaleCustomer = Customer & {
  patient_id?: Identifier | null;
  patient_name?: string;
  relationship_name?: string;
};

const CASH_CUSTOMER: SaleCustomer = { customer_id: 0 };

function patientOf(customer: SaleCustomer): SaleState['patient_detail'] {
  const { patient_id, patient_name, relationship_name } = customer;
  if (!customer.customer_id) return { patient_id: 0, patient_name: '', relationship_name: '' };
  if (patient_id) return { patient_id, patient_name, relationship_name };
  if (customer.customer_is_business) return { patient_id: null, patient_name: '', relationship_name: '' };
  return {
    patient_id: 0,
    patient_name: customer.customer_name,
    relationship_name: 'Self',
    patient_gender: customer.customer_gender,
    patient_age: customer.customer_age_in_years,
  };
}

/** For whom the open bill is, as the back end asks it: either can have a discount on everything. */
export function saleBuyer() {
  const { customer_detail, patient_detail } = store.getState().addSale;
  return { customer_id: customer_detail.customer_id, patient_id: patient_detail?.patient_id };
}

/**
 * Whom the open bill was for until now has been merged into this customer, or become his patient. What the bill has of him
 * went along.
 */
export const followMergedCustomer = (merged: Identifier, customer: SaleCustomer) =>
  changeSale(({ customer_detail, patient_detail }) =>
    customer_detail.customer_id === merged
      ? {
          customer_detail: { ...customer, unpaid_settlements: customer_detail.unpaid_settlements },
          patient_detail: Number(patient_detail.patient_id) ? patient_detail : patientOf(customer),
        }
      : {},
  );

/**
 * The only other way to change whom the open bill is for. What belonged to the former customer leaves the bill with him:
 * patient, prescription, due date, and the credit notes set off against it. A cash sale shows no doctor, so his leaves too.
 */
export function changeSaleCustomer(customer: SaleCustomer = CASH_CUSTOMER) {
  const { customer_detail, sale_detail, doctor_detail } = store.getState().addSale;
  const isSame = !!customer.customer_id && String(customer.customer_id) === String(customer_detail.customer_id);
  const { unpaid_settlements } = isSame ? customer_detail : {};
  store.dispatch(
    updateAddSaleState({
      customer_detail: { ...customer, unpaid_settlements },
      patient_detail: patientOf(customer),
      record_id: undefined,
      doctor_detail: customer.customer_id || doctor_detail.is_usual ? doctor_detail : {},
      sale_detail: isSame ? sale_detail : { ...sale_detail, sale_return_adjustment_amount: undefined, sale_due_date: undefined },
    }),
  );
}
