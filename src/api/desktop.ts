import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

/** The key of the desktop's sale page, while one is open. */
export const checkSocketConnection = () =>
  fetchAPI<{ unique_key?: string }>(apiEndpoints.check_socket_connection, {}, 'node');

export const sendScannedBarcode = (unique_key: string, barcode: string) =>
  fetchAPI(apiEndpoints.send_scanned_barcode, { unique_key, barcode }, 'node');
