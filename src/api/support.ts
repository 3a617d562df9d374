import { apiEndpoints } from './apiEndpoints';
import { API_BASE_URL_POINTERS } from './config';
import { fetchAPI } from './fetchAPI';

export const getSupportNumbers = () =>
  fetchAPI<{ support_numbers: { contact_number: number | string }[] }>(
    apiEndpoints.get_support_numbers,
    {},
    API_BASE_URL_POINTERS.node_crm,
  );
