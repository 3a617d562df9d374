import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export const getSupportNumbers = () =>
  fetchAPI<{ support_numbers: { contact_number: number | string }[] }>(apiEndpoints.get_support_numbers, {}, 'node_crm');
