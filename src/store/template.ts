import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { StockRecord } from './stock';

export type PromoTemplate = {
  ad_template_id: number;
  template_name: string;
  template_background: string;
  template_thumbnail_url: string;
  /** Of the user, until another template is chosen. */
  primary_color?: string;
  secondary_color?: string;
  /** In percent, as typed. */
  discount?: string;
  ribbon?: string;
  offer_description?: string;
};

/** The product being promoted and the poster chosen for it. */
type TemplateState = { selectedMedicine: StockRecord; selectedTemplate: PromoTemplate };

const initialState: TemplateState = {
  selectedMedicine: {},
  selectedTemplate: {
    ad_template_id: 1,
    template_name: '',
    template_background: '',
    template_thumbnail_url: '',
  },
};

const slice = createSlice({
  name: 'template',
  initialState,
  reducers: {
    selectPromoTemplateMedicine(state, { payload }: PayloadAction<StockRecord>) {
      state.selectedMedicine = payload;
    },
    selectPromoTemplate(state, { payload }: PayloadAction<PromoTemplate>) {
      state.selectedTemplate = payload;
    },
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => initialState),
});

export const { selectPromoTemplateMedicine, selectPromoTemplate } = slice.actions;
export default slice.reducer;
