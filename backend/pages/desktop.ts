import { randomUUID } from 'node:crypto';
import type { ServerResponse } from 'node:http';

import { escaped } from './html.ts';

/** A page that asks no more is closed. */
const SILENCE = 4000;

let key = '';
let askedAt = 0;
let codes: string[] = [];

/** The key of the open page, which plays the sale page of the desktop application. */
export const keyOfOpenDesktop = () => (Date.now() - askedAt < SILENCE ? key : undefined);

export function takeCode(unique_key: string, barcode: string): boolean {
  if (unique_key === '' || unique_key !== keyOfOpenDesktop()) return false;
  codes.push(barcode);
  return true;
}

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
export function sendDesktop(path: string, response: ServerResponse) {
  askedAt = Date.now();
  const isPage = path === '';
  if (isPage || !key) {
    key = randomUUID();
    codes = [];
  }
  response.writeHead(200, { 'content-type': 'text/html; charset=utf-8', 'cache-control': 'no-store' });
  response.end(isPage ? page() : codes.map((code) => `<li>${escaped(code)}</li>`).join(''));
}
