import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { rmSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { networkInterfaces } from 'node:os';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { endpoints } from './areas/index.ts';
import type { BackEnd } from './endpoint.ts';
import { sendFile, withFileAddresses } from './files.ts';
import { sendDesktop } from './pages/desktop.ts';
import { Practice } from './practice.ts';
import { Records } from './records.ts';
import { answerOnce } from './repetition.ts';
import { Refusal, Reply } from './reply.ts';
import { sampleRecords } from './sampleRecords.ts';
import { withFullShelf } from './sampleShelf.ts';
import { drawSnapshot } from './snapshot.ts';
import { ONE_TIME_PASSWORD, SAMPLE_MOBILE_NUMBER } from './samples.ts';
import { sendWebFile } from './webFiles.ts';

const BACK_ENDS: BackEnd[] = ['python', 'node', 'node_crm', 'report'];
const LONGEST_BODY = 64 * 1024 * 1024;

type Settings = {
  port: number;
  host: string;
  /** A file, or ":memory:". */
  database: string;
  /** The folder of the built web version. */
  webRoot?: string;
  /** How many products the first business deals in, where the samples are too few. */
  stockItems?: number;
};

async function readBody(request: IncomingMessage): Promise<Record<string, unknown>> {
  const parts: Buffer[] = [];
  let length = 0;
  for await (const part of request as AsyncIterable<Buffer>) {
    parts.push(part);
    length += part.length;
    if (length > LONGEST_BODY) throw new Refusal('The request is too long');
  }
  try {
    const body: unknown = JSON.parse(Buffer.concat(parts).toString() || '{}');
    if (typeof body === 'object' && body !== null && !Array.isArray(body)) return body as Record<string, unknown>;
  } catch {
    // Reported below, like any other text that is no JSON object.
  }
  throw new Refusal('The body must be a JSON object');
}

function sendReply(response: ServerResponse, { statuscode, data, message }: Reply) {
  response.writeHead(200, { 'content-type': 'application/json; charset=utf-8' });
  response.end(withFileAddresses(JSON.stringify({ statuscode, data, message }), response.req.headers.host));
}

type Received = { back_end: BackEnd; path: string; body: Record<string, unknown>; idempotency_key?: string };

function answer(records: Records, received: Received): Reply {
  const { back_end: backEnd, path, body } = received;
  const endpoint = endpoints[`${backEnd} ${path}`];
  if (!endpoint) {
    const rightOne = BACK_ENDS.find((name) => endpoints[`${name} ${path}`]);
    return new Reply(
      500,
      rightOne
        ? `${path} belongs to the back end ${rightOne}, not to ${backEnd}`
        : `The back end ${backEnd} does not know ${path}`,
    );
  }
  try {
    return records.together(() => answerOnce(received, records, () => endpoint(body, records, path)));
  } catch (error) {
    if (error instanceof Refusal) return error.reply;
    console.error(`${backEnd} ${path}:`, error);
    return new Reply(500, `${path} failed in the practice back end: ${String(error)}`);
  }
}

/** The one reply that takes a browser, and the one whose data is a text. */
async function withPicture(records: Records, path: string, reply: Reply): Promise<Reply> {
  if (path !== 'node/snapshot' || reply.statuscode !== 200) return reply;
  try {
    return new Reply(200, 'Success', await drawSnapshot(records, (reply.data as { html: string }).html));
  } catch (error) {
    return error instanceof Refusal ? error.reply : new Reply(500, 'The picture could not be drawn');
  }
}

async function serveBackEnd(
  records: Records,
  practice: Practice,
  [backEnd, path]: [BackEnd, string],
  request: IncomingMessage,
  response: ServerResponse,
) {
  // The development mode serves the application from another port.
  response.setHeader('access-control-allow-origin', '*');
  if (request.method === 'OPTIONS') {
    response.writeHead(204, {
      'access-control-allow-headers': 'content-type, idempotency-key',
      'access-control-max-age': '600',
    });
    response.end();
    return;
  }
  if (request.method !== 'POST') throw new Refusal(`${path} must be asked with POST`);
  const body = await readBody(request);
  const idempotency_key = request.headers['idempotency-key'] as string | undefined;
  const received = { back_end: backEnd, path, body, idempotency_key };
  const plan = practice.takePlan(path);
  if (plan?.is_broken) {
    practice.keep(received);
    await wait(plan.delay_ms);
    response.destroy();
    return;
  }
  const planned = plan?.statuscode === undefined ? undefined : new Reply(plan.statuscode, plan.message ?? '', plan.data);
  const reply = planned ?? (await withPicture(records, path, answer(records, received)));
  practice.keep({ ...received, statuscode: reply.statuscode, message: reply.message });
  if (plan) await wait(plan.delay_ms);
  if (plan?.is_answer_lost) response.destroy();
  else sendReply(response, reply);
}

const isThisMachine = (address = '') => /^(::ffff:)?127\.|^::1$/.test(address);

async function servePractice(practice: Practice, path: string, request: IncomingMessage, response: ServerResponse) {
  // A page always names its origin when it posts, and no page may use these controls.
  if (!isThisMachine(request.socket.remoteAddress) || request.headers.origin || request.method !== 'POST') {
    throw new Refusal('The test controls take POST requests of tests on this machine only');
  }
  const result = practice.answer(path, await readBody(request));
  sendReply(response, result instanceof Reply ? result : new Reply(200, 'Success', result));
}

export async function startServer({ port, host, database, webRoot, stockItems }: Settings) {
  const records = new Records(database, () => (stockItems ? withFullShelf(sampleRecords(), stockItems) : sampleRecords()));
  const practice = new Practice(records);

  const serve = async (request: IncomingMessage, response: ServerResponse) => {
    const asked = request.url!.split('?')[0];
    const [, area, ...rest] = asked.replace(/\/{2,}/g, '/').split('/');
    if (area === 'practice') {
      await servePractice(practice, rest.join('/'), request, response);
    } else if (area === 'backend') {
      const [backEnd, ...segments] = rest;
      if (!BACK_ENDS.includes(backEnd as BackEnd)) throw new Refusal(`There is no back end "${backEnd}"`);
      const path = segments.join('/');
      await serveBackEnd(records, practice, [backEnd as BackEnd, path], request, response);
    } else if (area === 'files' && request.method === 'GET') {
      sendFile(records, rest.join('/'), response);
    } else if (area === 'desktop' && request.method === 'GET') {
      sendDesktop(records, rest.join('/'), response);
    } else if (webRoot !== undefined) {
      await sendWebFile(webRoot, request, response);
    } else {
      throw new Refusal(`There is nothing at ${asked}`);
    }
  };

  const server = createServer((request, response) => {
    serve(request, response).catch((error: unknown) => {
      if (response.headersSent || response.destroyed) response.destroy();
      else sendReply(response, error instanceof Refusal ? error.reply : new Reply(500, String(error)));
    });
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, host, resolve);
  });
  const { port: boundPort } = server.address() as AddressInfo;

  return {
    port: boundPort,
    url: `http://${host === '0.0.0.0' || host === '::' ? '127.0.0.1' : host}:${boundPort}`,
    async close() {
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
      records.close();
    },
  };
}

/** Addresses by which a phone in the same room finds this machine. */
const addressesInNetwork = () =>
  Object.values(networkInterfaces())
    .flatMap((addresses) => addresses ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal)
    .map(({ address }) => address);

async function runFromSettings() {
  const { PORT = '8080', HOST = '127.0.0.1', PRACTICE_DATABASE, WEB_ROOT } = process.env;
  const project = path.join(import.meta.dirname, '..');
  const file = PRACTICE_DATABASE ?? path.join(project, '.cache/practice.sqlite');
  const inMemory = process.argv.includes('--memory');
  // With --fresh or --memory: a file that is there already stays as it is.
  const stockItems = process.argv.find((option) => option.startsWith('--stock-items='))?.split('=')[1];
  if (process.argv.includes('--fresh') && !inMemory) {
    for (const end of ['', '-wal', '-shm']) rmSync(file + end, { force: true });
  }
  const { url, port } = await startServer({
    port: Number(PORT),
    host: HOST,
    database: inMemory ? ':memory:' : file,
    webRoot: WEB_ROOT ?? path.join(project, 'dist-web'),
    stockItems: Number(stockItems ?? 0),
  });
  console.log(`Orvanta with its practice back end: ${url}`);
  if (HOST === '0.0.0.0' || HOST === '::') {
    for (const address of addressesInNetwork()) console.log(`  from another device: http://${address}:${port}`);
  }
  console.log(`Sign in with ${SAMPLE_MOBILE_NUMBER} and the one-time password ${ONE_TIME_PASSWORD}.`);
}

if (import.meta.main) {
  // Tests start it with a channel to them, and it ends with them, however they end.
  process.once('disconnect', () => process.exit());
  runFromSettings().catch((error: NodeJS.ErrnoException) => {
    console.error(
      error.code === 'EADDRINUSE' ? 'The port is taken. Choose another one, for example: PORT=8081 npm start' : error,
    );
    process.exit(1);
  });
}
