import fastifyStatic from '@fastify/static';
import fastify, { type FastifyError } from 'fastify';
import { mkdirSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { networkInterfaces } from 'node:os';
import { join, resolve } from 'node:path';
import { DEMO_PASSWORD } from './accounts';
import { Catalog } from './Catalog';
import { type DemoStore, buildDemoStore } from './demo/DemoStore';
import type { Backend } from './endpoints/Endpoint';
import { createHandler } from './http/createHandler';
import { TestControls } from './http/TestControls';
import { html, refusalPage } from './pages/html';
import { Clock } from './state/Clock';
import { Codes } from './state/members/Codes';
import { Customers } from './state/Customers';
import { Db, storageProblem } from './state/Db';
import { hashPassword, Members } from './state/members/Members';
import { Models } from './state/plans/Models';
import { Orders } from './state/orders/Orders';
import { PlanFileStore } from './state/plans/PlanFileStore';
import { Plans } from './state/plans/Plans';
import { Presses } from './state/Presses';
import { SCHEMA } from './state/schema';
import { Releases } from './state/Releases';
import { Sessions } from './state/members/Sessions';
import { Signups } from './state/members/Signups';
import { stock } from './state/stock';
import { Stores } from './state/members/Stores';

export interface Settings {
  /** 0 takes a free one. */
  readonly port: number;
  /** Folder of the database, or ":memory:". */
  readonly dataDir: string;
  /** Offers the test controls, on a loopback address only. */
  readonly testMode?: boolean;
  /** Folder of the built pages. */
  readonly staticDir?: string;
  /** Address to listen on; "0.0.0.0" opens the program to phones. */
  readonly host?: string;
  /** Address like "https://shop.example" under which browsers and phones reach the program, where it isn't its own. */
  readonly publicUrl?: string;
  /** Of all demo accounts that have none of their own. */
  readonly password?: string;
  /** Origins like "https://shop.example" whose pages may show ours within them. */
  readonly frameHosts?: readonly string[];
  /**
   * Stores that ask to join are let in after so many seconds; Infinity leaves them waiting, as those of strangers do
   * where nothing else is said.
   */
  readonly approveAfter?: number;
  readonly demo?: DemoStore;
  /** Told why nothing can be stored any more, once the client that noticed has its answer. */
  readonly onFailure?: (reason: string) => void;
}

export interface RunningBackend {
  /** "http://host:port/" */
  readonly url: string;
  readonly port: number;
  close(): Promise<void>;
}

/** In ms: the largest model that is taken, at the 30 kB a second that clients still wait for. */
const SLOWEST_REQUEST = 2 * 3600_000;

const LOOPBACK = ['127.0.0.1', '::1', 'localhost'];

/** The account, platform, ERP, report and update servers in one, with the demo store and the built pages. */
export async function startBackend(settings: Settings): Promise<RunningBackend> {
  const { dataDir, demo = buildDemoStore(), frameHosts = [], staticDir } = settings;
  const { host = '127.0.0.1', publicUrl } = settings;
  for (const origin of [...(publicUrl ? [publicUrl.replace(/\/$/, '')] : []), ...frameHosts])
    if (!/^https?:\/\/[\w.:*-]+$/.test(origin)) throw new Error(`${origin} is no origin like https://shop.example`);
  // Another server may hand on to it what comes from outside.
  const isLocal = LOOPBACK.includes(host) && (!publicUrl || LOOPBACK.includes(new URL(publicUrl).hostname));
  if (!isLocal && !settings.password)
    throw new Error('Open to the network only with a password of your own: set BACKEND_PASSWORD.');

  const { approveAfter = isLocal ? 30 : Infinity } = settings;

  const clock = new Clock();
  const db = openDatabase(dataDir);

  // Clients keep idle connections open; closing isn't to wait for them.
  const app = fastify({ requestTimeout: SLOWEST_REQUEST, forceCloseConnections: true });
  app.addHook('onClose', () => db.close());
  // Calls read their bodies themselves: the form of a body isn't always the one its header names.
  app.removeAllContentTypeParsers();
  app.addContentTypeParser('*', (_request, _body, done) => done(null));
  app.setErrorHandler((error: FastifyError, _request, reply) => {
    // Clients take any other status for a lost connection.
    if (!error.code?.startsWith('FST_ERR_CTP')) return reply.send(error);
    return reply.code(200).send({ code: 400, datas: { error: '请求内容格式错误' } });
  });
  app.setNotFoundHandler((request, reply) => {
    reply.code(404);
    if (!request.headers.accept?.includes('text/html')) return reply.send({ code: 404 });
    const { body, type } = refusalPage('页面不存在', 404, html`<a class="button first" href="/">返回首页</a>`);
    return reply.type(type).send(body);
  });
  if (staticDir) {
    // The build has packed its texts already.
    const options = { serve: false, redirect: true, preCompressed: true };
    await app.register(fastifyStatic, { root: resolve(staticDir), ...options });
  }

  // Replies hold the program's address, which is known once it has its port: the first calls wait for it.
  let open!: (handler: ReturnType<typeof createHandler>) => void;
  const handler = new Promise<Parameters<typeof open>[0]>((resolve) => (open = resolve));
  app.all('/*', async (request, reply) => (await handler)(request, reply));

  try {
    const secret = await hashPassword(settings.password ?? DEMO_PASSWORD);
    await app.listen({ port: settings.port, host });

    const { port } = app.server.address() as AddressInfo;
    const name = (isLocal ? undefined : networkAddress()) ?? (host.includes(':') ? `[${host}]` : host);
    const { host: publicHost, origin } = new URL(publicUrl ?? `http://${name}:${port}`);
    const url = `${origin}/`;
    const catalog = new Catalog(demo, url);
    const members = new Members(db, clock, secret, demo);
    const stores = new Stores(db, catalog);
    const plans = new Plans(db, clock, new PlanFileStore(db, url), catalog.areaText, stores, members, demo);
    const models = new Models(db, clock, catalog, plans);
    const parts = { catalog, clock, db, members, models, plans, stores };
    const backend: Backend = {
      ...parts,
      publicHost,
      fail: (reason) => setImmediate(() => settings.onFailure?.(reason)),
      codes: new Codes(db, clock, settings.testMode ? () => {} : console.log),
      customers: new Customers(db, clock, catalog.areaText, demo),
      factoryOrders: new Orders(parts, true),
      orders: new Orders(parts, false),
      presses: new Presses(db, clock),
      releases: new Releases(publicHost, staticDir),
      sessions: new Sessions(db, members, clock),
      signups: new Signups(db, clock, members, approveAfter),
    };
    stock(backend);
    const controls = settings.testMode && isLocal ? new TestControls(backend) : undefined;
    // Sheets to print are framed under the address above, whatever name of this machine the user has typed.
    const ownNames = isLocal ? ['127.0.0.1', 'localhost'].map((name) => `http://${name}:${port}`) : [];
    const framing = [...ownNames, ...frameHosts];
    open(createHandler(backend, { servesPages: staticDir !== undefined, frameHosts: framing, controls }));
    return { url, port, close: () => app.close() };
  } catch (error) {
    await app.close();
    throw explain(error, dataDir);
  }
}

function openDatabase(dataDir: string): Db {
  if (dataDir === ':memory:') return new Db(dataDir, SCHEMA);
  try {
    mkdirSync(dataDir, { recursive: true });
    return new Db(join(dataDir, 'backend.db'), SCHEMA);
  } catch (error) {
    throw explain(error, dataDir);
  }
}

/** Names the folder when the start has failed because of it. */
function explain(error: unknown, dataDir: string): unknown {
  const problem = storageProblem(error);
  return problem ? new Error(`Data can't be kept in ${resolve(dataDir)}. ${problem}`, { cause: error }) : error;
}

/** The one under which phones in the same network reach this machine. */
function networkAddress(): string | undefined {
  const all = Object.values(networkInterfaces()).flatMap((addresses) => addresses ?? []);
  return all.find(({ family, internal }) => family === 'IPv4' && !internal)?.address;
}
