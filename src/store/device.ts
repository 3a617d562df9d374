import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { Identifier } from './types';

export type DeviceState = {
  logged_in: boolean;
  /** Names this installation; made once and never replaced. */
  installation_fingerprint: string;
  fingerprint_enabled: boolean;
  /** The user has reached a business in this run: false at every start. */
  isAuthenticated: boolean;
  referred_id?: string;
  device_token: string;
  ignore_soft_update_version?: number;
  fcm_token: string;
  latest_version?: number;
  /** The MPIN's check value, never the MPIN. Empty or absent: no MPIN is set. Kept in protected storage. */
  passcode?: string;
  /** The business opened last; outlasts a log-out. See `openedBusiness`. */
  last_business_id?: Identifier;
  /** Who opened it, as `currentBusiness` names him: the open bills are his. */
  last_user?: string;
};

const initialState: DeviceState = {
  logged_in: false,
  installation_fingerprint: '',
  fingerprint_enabled: false,
  isAuthenticated: false,
  referred_id: '',
  device_token: '',
  fcm_token: '',
};

const slice = createSlice({
  name: 'Device',
  initialState,
  reducers: {
    loginDevice(state) {
      state.logged_in = true;
    },
    logoutDevice(state) {
      state.logged_in = false;
    },
    setIsAuthenticated(state, { payload }: PayloadAction<boolean>) {
      state.isAuthenticated = payload;
    },
    updateFingerprintStatus(state, { payload }: PayloadAction<boolean>) {
      state.fingerprint_enabled = payload;
    },
    updatePasscode(state, { payload }: PayloadAction<string>) {
      state.passcode = payload;
    },
    setInstallationFingerprint(state, { payload }: PayloadAction<string>) {
      state.installation_fingerprint = payload;
    },
    setReferredId(state, { payload }: PayloadAction<string | undefined>) {
      state.referred_id = payload;
    },
    setDeviceToken(state, { payload }: PayloadAction<string>) {
      state.device_token = payload;
    },
    setFcmToken(state, { payload }: PayloadAction<string>) {
      state.fcm_token = payload;
    },
    setIgnoreSoftUpdateVersion(state, { payload }: PayloadAction<number>) {
      state.ignore_soft_update_version = payload;
    },
    set_latest_version(state, { payload }: PayloadAction<number | undefined>) {
      state.latest_version = payload;
    },
    /** Only `openedBusiness` dispatches it. */
    setLastOpened: (state, { payload }: PayloadAction<Pick<DeviceState, 'last_business_id' | 'last_user'>>) => ({
      ...state,
      ...payload,
    }),
  },
});

export const {
  loginDevice,
  logoutDevice,
  setIsAuthenticated,
  updateFingerprintStatus,
  updatePasscode,
  setInstallationFingerprint,
  setReferredId,
  setDeviceToken,
  setFcmToken,
  setIgnoreSoftUpdateVersion,
  set_latest_version,
  setLastOpened,
} = slice.actions;
export default slice.reducer;
