import type { FastifyReply, FastifyRequest } from 'fastify';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import { ACCOUNT } from '../endpoints/account';
import {
  type Backend,
  type Call,
  Content,
  type Endpoint,
  type Endpoints,
  Extended,
  JsonText,
} from '../endpoints/Endpoint';
import { ERP } from '../endpoints/erp';
import { PAGES } from '../endpoints/pages';
import { PLATFORM } from '../endpoints/platform';
import { REPORT } from '../endpoints/report';
import { refusalPage } from '../pages/html';
import { storageProblem } from '../state/Db';
import type { Member } from '../state/members/Members';
import { Fields } from './Fields';
import { previewPage } from './previewPage';
import { gather, readBody } from './readBody';
import { Refusal, sessionEnded } from './Refusal';
import { sendFile } from './sendFile';
import type { TestControls } from './TestControls';

/** All calls, by the server that is asked and the name they have there. */
const ENDPOINTS = new Map<string, Endpoint>();
const SERVERS: Readonly<Record<string, Endpoints>> = {
  account: ACCOUNT,
  platform: PLATFORM,
  erp: ERP,
  report: REPORT,
  page: PAGES,
};
for (const [server, endpoints] of Object.entries(SERVERS)) {
  for (const [name, row] of Object.entries(endpoints)) {
    ENDPOINTS.set(`${server} ${name}`, typeof row === 'function' ? { answer: row } : row);
  }
}

const UNKNOWN: Endpoint = {
  open: true,
  answer: () => {
    throw new Refusal('接口不存在');
  },
};

/** In bytes, where a call doesn't set its own. */
const BODY_LIMIT = 2 * 2 ** 20;

/** Bytes that travel together: packing less saves nothing. */
const PACKET = 1400;

const JSON_TYPE = 'application/json; charset=utf-8';

/** Stands in for an answer that a fault keeps from being made. */
const SAMPLE = '{"code":200,"datas":{"list":[]}}';

/** An address with a key in it goes no further. */
const PAGE_HEADERS = { 'referrer-policy': 'no-referrer', 'cache-control': 'no-store' };

/** Where phones without a copy of their own find the editor, with its pictures beside it. */
const EDITOR = /^h5-win\/windoor\/(?:(assets\/.+)|index(?:\.html)?)?$/;

/** Built files that are never changed: browsers keep them for good. */
const NAMED_BY_CONTENT = /^assets\/[^/]+-[\w-]{8}\.\w+$/;

type Values = ReadonlyMap<string, unknown>;

/** The name of the call that is asked for, undefined for files and the built pages. */
function nameOf(path: string, query: Values, body?: Values): string | undefined {
  if (path.startsWith('yunapi/')) return `account ${path.slice(7)}`;
  if (path.startsWith('api/')) return `erp ${path.slice(4)}`;
  if (path === 'materiel/searlist') return `erp ${path}`;
  if (path.startsWith('files/wrong/')) return `report ${path}`;
  const page = Object.keys(PAGES).find((name) => path === name || path.startsWith(`${name}/`));
  if (page) return `page ${page}`;
  if (path !== 'mapi/index.php') return undefined;
  const part = (field: string): unknown => query.get(field) ?? body?.get(field);
  return `platform ${part('app')}/${part('fnn')}`;
}

export interface HandlerParts {
  /** Whether `reply.sendFile` finds the built pages. */
  readonly servesPages: boolean;
  /** Origins, beside our own, whose pages may show ours within them. */
  readonly frameHosts: readonly string[];
  /** Only in test mode. */
  readonly controls?: TestControls;
}

/** Answers whatever the clients ask their five servers for. */
export function createHandler(backend: Backend, { controls, frameHosts, servesPages }: HandlerParts) {
  const framing = ['frame-ancestors', "'self'", ...frameHosts].join(' ');
  const strike = async (...[name, reply, after, body]: Parameters<TestControls['faults']['strike']>) =>
    (await controls?.faults.strike(name, reply, after, body)) ?? false;

  async function answerCall(path: string, query: Values, request: FastifyRequest, reply: FastifyReply) {
    const { limit = BODY_LIMIT } = ENDPOINTS.get(nameOf(path, query)!) ?? {};
    const isOpen = (key: string): boolean => backend.sessions.find(key) !== undefined;
    const guard = limit > BODY_LIMIT ? { free: BODY_LIMIT, isOpen } : undefined;
    const body = await readBody(request.raw, { limit, guard });
    const name = nameOf(path, query, body.values)!;
    controls?.note(name, body);
    if (await strike(name, reply, false, SAMPLE)) return reply;

    // A session key in an address would end up in histories and logs. Only windows have no other way.
    const values = new Map(query).set('key', undefined);
    if (ENDPOINTS.get(name)?.page) {
      values.set('key', query.get('key') ?? query.get('getkey')).set('path', path.slice(name.length - 4));
    }
    for (const [field, value] of body.values) values.set(field, value);
    const { type, body: text, more = {} } = await run(backend, name, new Fields(values), body.problem);
    if (await strike(name, reply, true, text)) return reply;
    if (more.policy) {
      const policy = `${more.policy}; ${framing}`;
      reply.removeHeader('access-control-allow-origin').headers({ ...PAGE_HEADERS, 'content-security-policy': policy });
    }
    reply.code(more.status ?? 200).type(type);
    // Tests that spoil replies get them as they are.
    const packs = !controls && text.length > PACKET && request.headers['accept-encoding']?.includes('gzip');
    return packs ? reply.header('content-encoding', 'gzip').send(await promisify(gzip)(text)) : reply.send(text);
  }

  async function answerFile(path: string, query: Values, request: FastifyRequest, reply: FastifyReply) {
    if (request.method !== 'GET' && request.method !== 'HEAD') return reply.callNotFound();
    const { catalog, models, orders, plans, releases } = backend;
    // A model of the demo may have been published anew.
    const file =
      (query.has('large') ? plans.files.open(path, true) : undefined) ??
      models.files.open(path) ??
      catalog.files.get(path) ??
      plans.files.open(path) ??
      orders.photos.file(path) ??
      releases.file(path);
    // Demo files are made when they are read; whoever only asks whether one is there needn't wait for that.
    const body = request.method === 'HEAD' ? '' : file?.body;
    for (const after of [false, true]) if (await strike(path, reply, after, body ?? SAMPLE)) return reply;
    if (file) return sendFile(path, { type: file.type, body: body! }, request, reply);
    // Viewers ask whether a model is there before they load it, from any origin: "no" is an answer, too.
    if (servesPages && !path.startsWith('data/')) {
      reply.removeHeader('access-control-allow-origin').header('content-security-policy', framing);
      const editor = EDITOR.exec(path);
      const page = editor ? `static/edit/${editor[1] ?? 'index.html'}` : previewPage(path, query.has('url'));
      const name = page ?? (path || 'index.html');
      return NAMED_BY_CONTENT.test(name)
        ? reply.sendFile(name, { immutable: true, maxAge: '365d' })
        : reply.sendFile(name);
    }
    return reply.callNotFound();
  }

  return async (request: FastifyRequest, reply: FastifyReply): Promise<unknown> => {
    // Clients join bases and paths that both have a slash.
    const path = (request.params as { '*': string })['*'].replace(/\/+/g, '/').replace(/^\//, '');
    const search = new URLSearchParams(request.url.split('?')[1]);
    if (controls && path.startsWith('__test/')) {
      const { values } = await readBody(request.raw, { limit: BODY_LIMIT });
      return controls.answer(request.method, path.slice(7), search, Object.fromEntries(values));
    }

    reply.header('access-control-allow-origin', '*');
    if (request.method === 'OPTIONS') {
      return reply
        .headers({ 'access-control-allow-methods': 'GET, POST', 'access-control-allow-headers': '*' })
        .code(204)
        .send();
    }
    const query = gather(search);
    return nameOf(path, query) ? answerCall(path, query, request, reply) : answerFile(path, query, request, reply);
  };
}

/** The reply in the form that all clients read; a fault of our own is one too. */
async function run(backend: Backend, name: string, fields: Fields, problem?: Refusal): Promise<Reply> {
  const endpoint = ENDPOINTS.get(name) ?? UNKNOWN;
  try {
    if (problem) throw problem;
    let member: Member | undefined;
    const call: Call = {
      backend,
      fields,
      get member() {
        return (member ??= signedIn(backend, fields));
      },
    };
    if (!endpoint.open && call.member.is_allowapp !== '1' && !endpoint.blocked) throw new Refusal('权限不足');
    if (endpoint.changes) return { type: JSON_TYPE, body: await change(name, endpoint, call) };
    const datas = await endpoint.answer(call, undefined);
    if (datas instanceof Content) return datas;
    if (datas instanceof JsonText) return { type: JSON_TYPE, body: `{"code":200,"datas":${datas.text}}` };
    return { type: JSON_TYPE, body: JSON.stringify(endpoint.bare ? datas : { code: 200, datas }) };
  } catch (error) {
    const isRefusal = error instanceof Refusal;
    const problem = storageProblem(error);
    if (problem) backend.fail(problem);
    else if (!isRefusal) console.error(name, error);
    const { code, message: text, more } = isRefusal ? error : new Refusal('服务器内部错误');
    if (endpoint.page) return refusalPage(text, code);
    const body = endpoint.refuse?.(text, code) ?? { code, datas: { error: text, ...more } };
    return { type: JSON_TYPE, body: JSON.stringify(body) };
  }
}

/** Does it, unless the same press has done it before. @returns the reply, which then is that of the first time */
async function change(name: string, endpoint: Endpoint, call: Call): Promise<string> {
  const { backend, fields, member } = call;
  const { db, presses } = backend;
  const press = fields.id('request_id');
  const known = (): string | undefined => (press ? presses.answerTo(member, name, press) : undefined);
  // Before the preparation, too: a code that was used up would be refused now.
  const first = known();
  if (first !== undefined) return first;
  const prepared: unknown = await endpoint.prepare?.(call);
  return db.transaction(() => {
    const meanwhile = known();
    if (meanwhile !== undefined) return meanwhile;
    const datas = endpoint.answer(call, prepared);
    const { datas: payload, more } = datas instanceof Extended ? datas : { datas, more: {} };
    const answer = JSON.stringify({ code: 200, datas: payload, ...more });
    if (press) presses.keep(member, name, press, answer);
    return answer;
  });
}

interface Reply {
  readonly type: string;
  readonly body: string | Uint8Array;
  readonly more?: Content['more'];
}

function signedIn(backend: Backend, fields: Fields): Member {
  const member = backend.sessions.find(fields.id('key'));
  if (!member) throw sessionEnded();
  return member;
}
