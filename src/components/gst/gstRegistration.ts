export const GstRegistrationType = { gstRegistered: 0, ucs: 1, nonGstRegistered: 2 } as const;
export type GstRegistrationType = (typeof GstRegistrationType)[keyof typeof GstRegistrationType];

/** How a business or a customer stands under GST. */
type GstDetails = { gstin?: string | null; pan?: string | null; isComposition?: boolean | null };
export type GstForm = GstDetails & { type: GstRegistrationType };

export const GSTIN_LENGTH = 15;

export const isWholeGstin = (gstin?: string | null) => gstin?.trim().length === GSTIN_LENGTH;

/** A GSTIN contains the PAN. Without one the PAN stays as it is. */
const withPan = <Details extends GstDetails>(details: Details): Details => {
  const { gstin } = details;
  if (!gstin) return details;
  return { ...details, pan: isWholeGstin(gstin) ? gstin.trim().slice(2, 12) : undefined };
};

const typeOf = ({ gstin, pan, isComposition }: GstDetails) => {
  if (!pan) return GstRegistrationType.gstRegistered;
  if (isComposition) return GstRegistrationType.ucs;
  return gstin ? GstRegistrationType.gstRegistered : GstRegistrationType.nonGstRegistered;
};

export const startGstForm = (details: GstDetails): GstForm => withPan({ ...details, type: typeOf(details) });

/** Only a choice of the user changes whether it is a composition dealer. */
export const chooseType = (form: GstForm, type: GstRegistrationType): GstForm => ({
  ...form,
  type,
  isComposition: type === GstRegistrationType.ucs,
  ...(type === GstRegistrationType.nonGstRegistered && { gstin: undefined }),
});

export const enterGstin = (form: GstForm, gstin: string): GstForm => withPan({ ...form, gstin: gstin.toUpperCase() });

export const isGstinGood = ({ gstin, type }: GstForm) =>
  !gstin || type === GstRegistrationType.nonGstRegistered || gstin.length === GSTIN_LENGTH;
