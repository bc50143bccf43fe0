import { mkdirSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { networkInterfaces } from 'node:os';
import { join, resolve } from 'node:path';
import { DEMO_PASSWORD } from './accounts';
import { createBackend } from './createBackend';
import { type DemoStore, buildDemoStore } from './demo/DemoStore';
import { createHandler } from './http/createHandler';
import { createServer } from './http/createServer';
import { TestControls } from './http/TestControls';
import { Db, storageProblem } from './state/Db';
import { hashPassword } from './state/members/Members';
import { SCHEMA } from './state/schema';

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
   * In seconds: stores that ask to join are let in after this time. With Infinity they wait, as by default where
   * strangers reach the program.
   */
  readonly approveAfter?: number;
  readonly demo?: DemoStore;
  /** Called when nothing can be stored any more, after the client has its answer. */
  readonly onFailure?: (reason: string) => void;
}

export interface RunningBackend {
  /** "http://host:port/" */
  readonly url: string;
  readonly port: number;
  close(): Promise<void>;
}

const LOOPBACK = ['127.0.0.1', '::1', 'localhost'];

/** The account, platform, ERP, report and update servers in one, with the demo store and the built pages. */
export async function startBackend(settings: Settings): Promise<RunningBackend> {
  const { dataDir, demo = buildDemoStore(), frameHosts = [], host = '127.0.0.1', publicUrl, staticDir } = settings;
  const isLocal = checkAddresses(settings);
  const db = openDatabase(dataDir);
  const app = await createServer(staticDir);
  app.addHook('onClose', () => db.close());

  // Replies hold the program's address, which is known once it has its port: the first calls wait for it.
  let open!: (handler: ReturnType<typeof createHandler>) => void;
  const handler = new Promise<Parameters<typeof open>[0]>((resolve) => (open = resolve));
  app.all('/*', async (request, reply) => (await handler)(request, reply));

  try {
    const password = await hashPassword(settings.password ?? DEMO_PASSWORD);
    await app.listen({ port: settings.port, host });
    const { port } = app.server.address() as AddressInfo;
    const name = (isLocal ? undefined : networkAddress()) ?? (host.includes(':') ? `[${host}]` : host);
    const address = new URL(publicUrl ?? `http://${name}:${port}`);
    const url = `${address.origin}/`;
    const backend = createBackend(db, {
      demo,
      publicHost: address.host,
      url,
      password,
      approveAfter: settings.approveAfter ?? (isLocal ? 30 : Infinity),
      fail: (reason) => setImmediate(() => settings.onFailure?.(reason)),
      say: settings.testMode ? () => {} : console.log,
      staticDir,
    });
    const controls = settings.testMode && isLocal ? new TestControls(backend) : undefined;
    // Sheets to print are framed under the address above, also when the user has typed another name of this machine.
    const ownNames = isLocal ? ['127.0.0.1', 'localhost'].map((own) => `http://${own}:${port}`) : [];
    const framing = [...ownNames, ...frameHosts];
    open(createHandler(backend, { servesPages: staticDir !== undefined, frameHosts: framing, controls }));
    return { url, port, close: () => app.close() };
  } catch (error) {
    await app.close();
    throw explain(error, dataDir);
  }
}

/** Throws for settings that can't be meant. @returns whether only this machine reaches the program */
function checkAddresses({ frameHosts = [], host = '127.0.0.1', password, publicUrl }: Settings): boolean {
  for (const origin of [...(publicUrl ? [publicUrl.replace(/\/$/, '')] : []), ...frameHosts])
    if (!/^https?:\/\/[\w.:*-]+$/.test(origin)) throw new Error(`${origin} is no origin like https://shop.example`);
  // Another server may pass on requests from outside.
  const isLocal = LOOPBACK.includes(host) && (!publicUrl || LOOPBACK.includes(new URL(publicUrl).hostname));
  if (!isLocal && !password)
    throw new Error('Open to the network only with a password of your own: set BACKEND_PASSWORD.');
  return isLocal;
}

function openDatabase(dataDir: string): Db {
  if (dataDir === ':memory:') return new Db(dataDir, SCHEMA);
  try {
    mkdirSync(dataDir, { recursive: true, mode: 0o700 }); // others on the machine can't read the customers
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
