/*
 * Gives the back end tests a client, a store to start from and ready-made fields to send. A Client
 * signs in first and keeps the key it gets; from then on call adds that key to its forms.
 * startForTest runs a back end on demoWithNeighbours, whose extra clerk and second store let tests
 * check who may see what. The helpers at the end build plans, pictures and packed models in the
 * encoding that the calls expect.
 */
import { zipSync } from 'fflate';
import { createHash } from 'node:crypto';
import { deflateSync } from 'node:zlib';
import { DEMO_PASSWORD } from '../../backend/accounts';
import { type DemoStore, buildDemoStore } from '../../backend/demo/DemoStore';
import { type RunningBackend, startBackend } from '../../backend/server';
import type { Member } from '../../backend/state/members/Members';

export interface Reply {
  code: number;
  datas: any;
}

export type Fields = Readonly<Record<string, string | number | Blob>>;

export const base64 = (text: string): string => Buffer.from(text).toString('base64');

/** Speaks to a back end as the editor does in a browser: one multipart form for each call. */
export class Client {
  /**
   * Empty until signIn has run; before that, calls go out with an empty key.
   */
  key = '';

  constructor(readonly url: string) {}

  /** @param name "platform userplan/list", "erp frameinfo/alllist", "account index/currentUser" */
  async call(name: string, fields: Fields = {}): Promise<Reply> {
    const form = new FormData();
    // Fields of the caller come last, so a test can send another key than the client's own.
    const all: Fields = { key: this.key, ...fields };
    for (const [field, value] of Object.entries(all)) {
      if (value instanceof Blob) form.set(field, value);
      else form.set(field, String(value));
    }
    // No content type is set by hand: fetch adds it together with the boundary that separates the
    // parts of the form.
    return (await fetch(this.url + addressOf(name), { method: 'POST', body: form })).json() as Promise<Reply>;
  }

  /**
   * Sends a body as it stands, for requests that are no form. The key is not added here.
   */
  async post(path: string, type: string, body: string): Promise<Reply> {
    const reply = await fetch(this.url + path, { method: 'POST', body, headers: { 'content-type': type } });
    return (await reply.json()) as Reply;
  }

  async signIn(name: string, store_id = '125'): Promise<this> {
    // Owners and clerks sign in by different calls, and their keys come back in different places:
    // ukey beside the data for an owner, datas.key for a clerk. A new owner account has to be
    // named here. store_id matters for clerks only.
    const isOwner = name === 'demo' || name === 'neighbour';
    const reply = isOwner
      ? await this.call('account login/account', { type: 1, userName: name, password: DEMO_PASSWORD })
      : await this.call('account login/clerkweb', { username: name, password: DEMO_PASSWORD, store_id });
    this.key = isOwner ? (reply as unknown as { ukey: string }).ukey : reply.datas.key;
    return this;
  }
}

/**
 * Turns "platform userplan/list" into mapi/index.php?app=userplan&fnn=list, and "erp
 * color/searlist" into api/color/searlist. The result has no leading slash, so the url of the
 * client must end with one.
 */
function addressOf(name: string): string {
  const [server, call = ''] = name.split(' ');
  if (server === 'erp') return `api/${call}`;
  if (server === 'account') return `yunapi/${call}`;
  const [app, fnn] = call.split('/');
  return `mapi/index.php?app=${app}&fnn=${fnn}`;
}

/** The demo store without plans, with a second clerk and the owner of another store beside its own accounts. */
export function demoWithNeighbours(): DemoStore {
  const demo = buildDemoStore();
  const owner = demo.accounts.find(({ name }) => name === 'demo')!;
  const clerk = demo.accounts.find(({ name }) => name === 'clerk')!;
  const neighbour: Partial<Member> = { name: 'neighbour', clerk_id: '950', store_id: '126' };
  return {
    ...demo,
    plans: [],
    orders: [],
    accounts: [...demo.accounts, { ...clerk, name: 'clerk2', clerk_id: 'c3' }, { ...owner, ...neighbour }],
  };
}

/**
 * Port 0 lets the system choose a free port, so test files can run side by side; the real address
 * is in the url of the result.
 */
export const startForTest = (): Promise<RunningBackend> =>
  startBackend({ port: 0, dataDir: ':memory:', testMode: true, demo: demoWithNeighbours() });

/** An empty picture of any size. */
export function png(width: number, height: number): string {
  // A chunk with 13 bytes of data takes 25: 4 for the length, 4 for the type, 13 and 4 for the
  // checksum. Only length, type, width and height are filled in, which is enough to read the size
  // but gives no pixels to decode.
  const header = Buffer.alloc(25);
  header.writeUInt32BE(13, 0);
  header.write('IHDR', 4);
  header.writeUInt32BE(width, 8);
  header.writeUInt32BE(height, 12);
  return Buffer.concat([Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'), header, deflateSync('')]).toString('base64');
}

/** What the editor sends for a plan. */
export function planFields(name: string, more: Fields = {}): Fields {
  return {
    planname: base64(name),
    customername: '李先生',
    customertel: '13900000002',
    plan_type: 2,
    length: 1500,
    height: 1200,
    width: 70,
    price: 1917.4,
    check_type: 1,
    schemeJSON: base64(JSON.stringify({ name, count: 2, acreage: 1.8, parts: { '10': {}, '9': {} } }, null, 2)),
    thumbBytes: png(300, 240),
    orderJSON: base64('[]'),
    ...more,
  };
}

export const bytes = (text: string): Uint8Array => new Uint8Array(Buffer.from(text));
const picture = new Uint8Array(Buffer.from(png(8, 8), 'base64'));
/** Name of a picture in a model. */
export const TEXTURE = `IPR_A_${'0a'.repeat(16)}.png`;

/** A published model, as the editor packs it. */
export const packModel = (glb: string, more: Record<string, Uint8Array> = {}): Fields => {
  // The model is a zip inside the zip, with obj.glb as its one entry. Entries in "more" come last
  // and can replace the usual ones.
  const files = { thumb: picture, animation: bytes('{"leafs":[]}'), glb: zipSync({ 'obj.glb': bytes(glb) }) };
  const zip = Buffer.from(zipSync({ ...files, [TEXTURE]: picture, ...more })).toString('base64');
  // The checksum is taken of the base64 text as it is sent, not of the bytes of the zip.
  return { zip, md5: createHash('md5').update(zip).digest('hex') };
};
