import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

/** The key of the desktop's sale page, while one is open. */
export const checkSocketConnection = () => fetchAPI<{ unique_key?: string }>(apiEndpoints.check_socket_connection, {}, 'node');

/** Scanned again after a lost answer, it is still the same pack. */
export const sendScannedBarcode = (unique_key: string, barcode: string) =>
  fetchAPI(apiEndpoints.send_scanned_barcode, { unique_key, barcode }, 'node', { once: 'code for the desktop' });
