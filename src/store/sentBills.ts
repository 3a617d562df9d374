import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { forgetSentRequests } from './resetBusinessData';
import type { OpenRecord } from './types';
import { LONGEST_REPETITION_MS } from './unansweredRequests';

/** A new bill that was sent to be saved. `saved` is the answer, once it is known that it has arrived. */
type SentBill = { request: OpenRecord; saved?: OpenRecord; sent_at: number };

/**
 * The new bills whose save was not answered, or not brought to an end. They stand apart from the open bill: its draft
 * can be reopened when others have been billed in between.
 */
type SentBillsState = Record<string, SentBill>;

const initialState: SentBillsState = {};

const KEPT_BILLS = 20;

const slice = createSlice({
  name: 'sentBills',
  initialState,
  reducers: {
    keepSentBill(state, { payload }: PayloadAction<SentBill & { bill: string }>) {
      const { bill, ...sent } = payload;
      const others = Object.entries(state).filter(
        ([other, { sent_at }]) => other !== bill && sent.sent_at - sent_at < LONGEST_REPETITION_MS,
      );
      return Object.fromEntries([...others.slice(1 - KEPT_BILLS), [bill, sent]]);
    },
    forgetSentBill(state, { payload: bill }: PayloadAction<string>) {
      delete state[bill];
    },
  },
  extraReducers: (builder) => builder.addCase(forgetSentRequests, () => initialState),
});

export const { keepSentBill, forgetSentBill } = slice.actions;
export default slice.reducer;
