/*
 * Holds the rules of the GST form as functions that return a form and change none. startGstForm
 * makes one from a customer, chooseType and enterGstin answer the user's input with a new copy,
 * and isGstinGood judges the result. Both places that bring in a GSTIN pass through withPan, which
 * keeps the PAN in step with it.
 */
import type { CustomerModal } from '@/store/customer';

export const GstRegistrationType = { gstRegistered: 0, ucs: 1, nonGstRegistered: 2 } as const;
export type GstRegistrationType = (typeof GstRegistrationType)[keyof typeof GstRegistrationType];

export type GstDetails = Pick<CustomerModal, 'customer_gstin' | 'customer_pan' | 'is_composition_dealer'>;
export type GstForm = GstDetails & { type: GstRegistrationType };

export const GSTIN_LENGTH = 15;

/** A GSTIN contains the PAN. Without one the PAN stays as it is. */
const withPan = <Details extends GstDetails>(details: Details): Details => {
  const gstin = details.customer_gstin?.trim();
  if (!details.customer_gstin) return details;
  // Of 15 characters, slice(2, 12) takes those at index 2 to 11: "27ABCDE1234F1Z5" gives
  // "ABCDE1234F". At another length the PAN is cleared, so a half-typed GSTIN never stands beside
  // the PAN of a former one.
  return { ...details, customer_pan: gstin?.length === GSTIN_LENGTH ? gstin.slice(2, 12) : undefined };
};

const typeOf = ({ customer_gstin, customer_pan, is_composition_dealer }: GstDetails) => {
  // The order decides. Without a PAN the type is gstRegistered whatever the other fields hold;
  // with one, the composition flag comes before the GSTIN.
  if (!customer_pan) return GstRegistrationType.gstRegistered;
  if (is_composition_dealer) return GstRegistrationType.ucs;
  return customer_gstin ? GstRegistrationType.gstRegistered : GstRegistrationType.nonGstRegistered;
};

export const startGstForm = (customer: GstDetails): GstForm => {
  const { customer_gstin, customer_pan, is_composition_dealer } = customer;
  return withPan({ customer_gstin, customer_pan, is_composition_dealer, type: typeOf(customer) });
};

/** Only a choice of the user changes whether the customer is a composition dealer. */
export const chooseType = (form: GstForm, type: GstRegistrationType): GstForm => ({
  ...form,
  type,
  is_composition_dealer: type === GstRegistrationType.ucs,
  ...(type === GstRegistrationType.nonGstRegistered && { customer_gstin: undefined }),
});

export const enterGstin = (form: GstForm, customer_gstin: string): GstForm => withPan({ ...form, customer_gstin });

/**
 * An empty GSTIN passes, so the form can be complete without one. One of 14 characters passes only
 * as nonGstRegistered.
 */
export const isGstinGood = ({ customer_gstin, type }: GstForm) =>
  !customer_gstin || type === GstRegistrationType.nonGstRegistered || customer_gstin.length === GSTIN_LENGTH;
