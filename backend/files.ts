import { randomUUID } from 'node:crypto';
import type { ServerResponse } from 'node:http';

import type { Records } from './records.ts';
import { Refusal } from './reply.ts';

/** Stands in the records and becomes the address by which the asking device reaches this server. */
const OWN_ADDRESS = 'practice-file:';

/** Media types by the beginning of the Base64 text; everything else is handed back as it came. */
const BEGINNINGS: [string, string][] = [
  ['/9j/', 'image/jpeg'],
  ['iVBOR', 'image/png'],
  ['R0lG', 'image/gif'],
  ['UklGR', 'image/webp'],
  ['JVBER', 'application/pdf'],
];

/**
 * Keeps a file that arrived as Base64, with or without "data:...;base64," before it. Gives its address, which ends in
 * the extension if there is one.
 */
export function saveFile(records: Records, business_id: number, base64: string, extension?: string | null): string {
  const [, named, text] = /^(?:data:([\w/+.-]+)[^,]*,)?([\s\S]*)$/.exec(base64)!;
  if (!/^[A-Za-z0-9+/]+={0,2}$/.test(text.slice(0, 4096))) throw new Refusal('A file must be sent as Base64');
  const media_type = BEGINNINGS.find(([beginning]) => text.startsWith(beginning))?.[1] ?? named ?? 'application/octet-stream';
  const file_key = /^\w+$/.test(extension ?? '') ? `${randomUUID()}.${extension}` : randomUUID();
  records.insert('files', { file_key, business_id, media_type, content: Buffer.from(text, 'base64') });
  return OWN_ADDRESS + file_key;
}

/** An address that was handed out comes back with the next save, or is still in the record; only what is new is kept anew. */
export function keepFile(records: Records, business_id: number, addressOrBase64: string): string {
  const key = /(?:\/files\/|^practice-file:)([\w.-]+)$/.exec(addressOrBase64)?.[1];
  if (key && records.row('SELECT 1 FROM files WHERE file_key = ? AND business_id = ?', key, business_id)) {
    return OWN_ADDRESS + key;
  }
  return /^https?:/.test(addressOrBase64) ? addressOrBase64 : saveFile(records, business_id, addressOrBase64);
}

/** Fills the addresses of files into a reply. `host` is how the asking device calls this server. */
export const withFileAddresses = (reply: string, host = '') =>
  reply.replaceAll(OWN_ADDRESS, host ? `http://${host}/files/` : '/files/');

/** What was sent to a device with such addresses, as it stands in the records. */
export const withKeptAddresses = <Sent>(sent: Sent) =>
  JSON.parse(JSON.stringify(sent).replace(/(https?:\/\/[^/"]+)?\/files\/(?=[\da-f]{8}-)/g, OWN_ADDRESS)) as Sent;

export const findFile = (records: Records, key: string) =>
  records.row<{ media_type: string; content: Uint8Array }>('SELECT * FROM files WHERE file_key = ?', key);

export function sendFile(records: Records, key: string, response: ServerResponse) {
  const file = findFile(records, key);
  if (!file) {
    response.writeHead(404).end();
    return;
  }
  response.writeHead(200, {
    'content-type': file.media_type,
    // A page or script among the uploads must not run as one of this server's own.
    'content-security-policy': 'sandbox',
    'x-content-type-options': 'nosniff',
    'access-control-allow-origin': '*',
    'cache-control': 'max-age=31536000, immutable',
  });
  response.end(file.content);
}
