import { randomUUID } from 'node:crypto';
import type { ServerResponse } from 'node:http';

import type { Records } from '../records.ts';
import { escaped } from '../texts.ts';

/** A page that asks no more is closed. */
const SILENCE = 4000;

const key = randomUUID();
let askedAt = 0;

/** The key of the open page, which plays the sale page of the desktop application. It stays for the next bill there. */
export const keyOfOpenDesktop = () => (Date.now() - askedAt < SILENCE ? key : undefined);

const page = () => `<!doctype html><html lang="en"><meta charset="utf-8"><title>Add Sales - Orvanta on Desktop</title>
<meta name="viewport" content="width=device-width">
<style>body{font:16px/1.5 sans-serif;margin:40px auto;max-width:640px;padding:0 16px;color:#303030}
h1{color:#60096A}li{padding:6px 0;border-bottom:1px solid #ddd;font-size:20px}</style>
<h1>Add Sales</h1><p>Scan with the phone: Home, "Tapsight". The codes arrive here.</p><ol id="codes"></ol>
<script>
const list = document.getElementById('codes');
async function ask() {
  const rows = await (await fetch('/desktop/codes')).text();
  if (list.innerHTML !== rows) list.innerHTML = rows;
}
ask(); setInterval(ask, 1000);
</script></html>`;

/** The page itself, which opens a new bill, or the codes that it has got. */
export function sendDesktop(records: Records, path: string, response: ServerResponse) {
  askedAt = Date.now();
  const isPage = path === '';
  if (isPage) {
    records.run('INSERT INTO desktop_visits DEFAULT VALUES');
    records.run('DELETE FROM desktop_codes');
  }
  const codes = records.rows<{ barcode: string }>('SELECT barcode FROM desktop_codes');
  response.writeHead(200, { 'content-type': 'text/html; charset=utf-8', 'cache-control': 'no-store' });
  response.end(isPage ? page() : codes.map(({ barcode }) => `<li>${escaped(barcode)}</li>`).join(''));
}
