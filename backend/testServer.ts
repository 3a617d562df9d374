import assert from 'node:assert/strict';
import { randomUUID } from 'node:crypto';
import { inflateRawSync } from 'node:zlib';
import { today } from './books.ts';
import { startServer } from './server.ts';

export type Json = Record<string, any>;

/** The first day of a month ahead, for what expires: a fixed date would fail the tests from then on. */
export function monthIn(months: number) {
  const [year, month] = today().split('-').map(Number);
  return new Date(Date.UTC(year, month - 1 + months, 1)).toISOString().slice(0, 10);
}

/** The totals on a printed bill, as they are written there. */
export const printedTotals = (invoice_html: string): Record<string, string> =>
  Object.fromEntries(
    Array.from(invoice_html.matchAll(/<td>(?:<b>)?([^<]+)(?:<\/b>)?<\/td><td class="n">(?:<b>)?([^<]+)/g), ([, name, amount]) => [
      name,
      amount,
    ]),
  );

/** The cells of a spreadsheet one after the other: what it can count with is a number. Readers skip one without an address. */
export function cellsOf(file_base_64: string) {
  const file = Buffer.from(file_base_64, 'base64');
  const sheet = inflateRawSync(file.subarray(file.indexOf('sheet1.xml') + 'sheet1.xml'.length)).toString();
  return Array.from(sheet.matchAll(/<c r="[A-Z]+\d+"[^>]*>(?:<is>)?<[tv][^>]*>([^<]*)<\/([tv])>/g), ([, value, kind]) =>
    kind === 'v' ? Number(value) : value,
  );
}

/** Reads the rows of a report about some days, each by the headings of its columns. */
export async function reportsOf(ask: (address: string, body?: Json) => Promise<Json>) {
  const { report_categories } = (await ask('node/app/reports/fetch_reports')).data;
  const reports = (report_categories as Json[]).flatMap((category) => category.reports as Json[]);
  return async (name: string, view_by_name: string | null = null, from_date = today(), to_date = from_date): Promise<Json[]> => {
    const { is_node_api, report_api_endpoint } = reports.find(({ report_name }) => report_name === name)!;
    const { data, message } = await ask((is_node_api ? 'report' : 'python') + report_api_endpoint, {
      from_date,
      to_date,
      view_by_name,
    });
    assert.ok(data, `${name}: ${message}`);
    return (data.data as Json[][]).map((row) =>
      Object.fromEntries(row.map((cell, index) => [data.data_columns[index].header, cell])),
    );
  };
}

/** A practice back end of its own for one test file, and what a phone does to sign in to it. */
export async function startTestServer(webRoot?: string) {
  const server = await startServer({ port: 0, host: '127.0.0.1', database: ':memory:', webRoot });

  async function post(address: string, body: Json = {}, headers: Record<string, string> = {}): Promise<Json> {
    const response = await fetch(`${server.url}/${address}`, { method: 'POST', headers, body: JSON.stringify(body) });
    assert.equal(response.status, 200);
    return (await response.json()) as Json;
  }
  const node = (address: string, body?: Json) => post(`backend/node/${address}`, body);

  /** Without a one-time password it signs in as an unlock does. */
  const newPhone = () => {
    const installation_fingerprint = randomUUID();
    return (mobile_number: string, mobile_number_otp?: string, auth_token?: string) =>
      node('authenticate/authenticate_device_user', {
        auth_token,
        mobile_number,
        mobile_number_otp,
        business_user_language_id: 1,
        installation_fingerprint,
        device_type: 'mobile',
        device_token: '',
        device_name: 'Test phone',
      });
  };

  async function signIn(mobile_number: string) {
    const { auth_token } = (await newPhone()(mobile_number, '123456')).data;
    const { businesses } = (await node('authenticate/get_user_businesses', { auth_token })).data;
    const open = (business_id: number) => node('authenticate/get_business_user_access', { auth_token, business_id });
    return { auth_token, businesses, open };
  }

  /** Requests of a user who has opened one of their businesses. */
  async function openBusiness(mobile_number: string, index = 0) {
    const { auth_token, businesses, open } = await signIn(mobile_number);
    const { business_id, business_user_id } = businesses[index];
    const { access_token } = (await open(business_id)).data;
    const ask = (address: string, body: Json = {}, headers?: Record<string, string>) =>
      post(`backend/${address}`, { auth_token, access_token, ...body }, headers);
    return { ask, business_id, business_user_id };
  }

  return {
    ...server,
    post,
    node,
    newPhone,
    signIn,
    openBusiness,
    practice: (address: string, body?: Json) => post(`practice/${address}`, body),
  };
}
