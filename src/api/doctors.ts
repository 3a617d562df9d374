import type { Amount, Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';

/** The name comes without a title. */
export type Doctor = {
  doctor_id: Identifier;
  doctor_name: string;
  doctor_reg_no?: string;
  specialization_name?: string | null;
  district_name?: string | null;
};

/** Without a district it searches everywhere. */
export const searchDoctors = (search: { search_text: string; district_id?: Identifier }) =>
  fetchAPI<{ doctors: Doctor[] }>(apiEndpoints.doctor_search_doctor, search);

export type Specialization = { specialization_id: Identifier; specialization_name: string };

export const searchSpecializations = (search_text: string) =>
  fetchAPI<{ specializations: Specialization[] }>(apiEndpoints.doctor_search_specialization, { search_text });

/** With an id it corrects a doctor whom this business has added. */
export const addDoctor = (
  doctor: {
    doctor_id?: Identifier;
    district_id: Identifier;
    doctor_name: string;
    doctor_reg_no: string;
    doctor_address: string;
    specialization_id?: Identifier;
    mobile_no: string;
    /** Of the sales amount otherwise; in percent. */
    is_commission_on_profit: boolean;
    commission: Amount;
    hospital_name: string;
  },
  sent?: RequestOptions,
) => fetchAPI<{ doctor: Doctor }>(apiEndpoints.doctor_add_doctor, doctor, 'python', sent);
