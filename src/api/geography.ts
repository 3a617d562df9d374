import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export type Pincode = {
  pincode_id: number;
  pincode: number | string;
  district_name: string;
  state_name: string;
};

export const PINCODE_LENGTH = 6;

export const getPincodes = (search_text: string) =>
  fetchAPI<{ pincodes: Pincode[] }>(apiEndpoints.geography_get_pincodes, { search_text });

export type District = { district_id: number; district_name: string; state_name: string };

export const getDistricts = (search_text: string) =>
  fetchAPI<{ districts: District[] }>(apiEndpoints.geography_get_districts, { search_text });

export const IFSC_LENGTH = 11;

export type BankBranch = {
  branch_id?: number;
  bank_branch_ifsc_code: string;
  bank_name: string;
  bank_branch_name: string;
};

export const getIfscCodes = (search_text: string) =>
  fetchAPI<{ ifsccodes: BankBranch[] }>(apiEndpoints.geography_get_ifsccodes, { search_text });
