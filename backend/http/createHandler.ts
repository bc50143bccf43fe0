import type { FastifyReply, FastifyRequest } from 'fastify';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import type { Backend } from '../calls/Endpoint';
import { Fields } from '../calls/Fields';
import { findEndpoint, nameOf } from './findEndpoint';
import { previewPage } from './previewPage';
import { gather, readBody } from './readBody';
import { runEndpoint } from './runEndpoint';
import { sendFile } from './sendFile';
import type { TestControls } from './TestControls';

/** In bytes, where a call doesn't set its own. */
const BODY_LIMIT = 2 * 2 ** 20;

/** Bytes that travel together: packing less saves nothing. */
const PACKET = 1400;

/** Stands in for an answer that a fault keeps from being made. */
const SAMPLE = '{"code":200,"datas":{"list":[]}}';

/** An address with a key in it goes no further. */
const PAGE_HEADERS = { 'referrer-policy': 'no-referrer', 'cache-control': 'no-store' };

/** Where phones without a copy of their own find the editor, with its pictures beside it. */
const EDITOR = /^h5-win\/windoor\/(?:(assets\/.+)|index(?:\.html)?)?$/;

/** Built files that are never changed: browsers keep them for good. */
const NAMED_BY_CONTENT = /^assets\/[^/]+-[\w-]{8}\.\w+$/;

type Values = ReadonlyMap<string, unknown>;

export interface HandlerParts {
  /** Whether `reply.sendFile` finds the built pages. */
  readonly servesPages: boolean;
  /** Origins, beside our own, whose pages may show ours within them. */
  readonly frameHosts: readonly string[];
  /** Only in test mode. */
  readonly controls?: TestControls;
}

/** Answers all requests of clients to their five servers. */
export function createHandler(backend: Backend, { controls, frameHosts, servesPages }: HandlerParts) {
  const framing = ['frame-ancestors', "'self'", ...frameHosts].join(' ');
  const strike = async (...[name, reply, after, body]: Parameters<TestControls['faults']['strike']>) =>
    (await controls?.faults.strike(name, reply, after, body)) ?? false;

  async function answerCall(path: string, query: Values, request: FastifyRequest, reply: FastifyReply) {
    const { limit = BODY_LIMIT } = findEndpoint(nameOf(path, query)!);
    const isOpen = (key: string): boolean => backend.sessions.find(key) !== undefined;
    const guard = limit > BODY_LIMIT ? { free: BODY_LIMIT, isOpen } : undefined;
    const body = await readBody(request.raw, { limit, guard });
    const name = nameOf(path, query, body.values)!;
    controls?.note(name, body);
    if (await strike(name, reply, false, SAMPLE)) return reply;

    // A session key in an address would end up in histories and logs. Only windows have no other way.
    const values = new Map(query).set('key', undefined);
    if (findEndpoint(name).page) {
      values.set('key', query.get('key') ?? query.get('getkey')).set('path', path.slice(name.length - 4));
    }
    for (const [field, value] of body.values) values.set(field, value);
    const { type, body: text, more = {} } = await runEndpoint(backend, name, new Fields(values), body.problem);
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
    // Demo files are made when they are read, which a question whether one exists needn't wait for.
    const body = request.method === 'HEAD' ? '' : file?.body;
    for (const after of [false, true]) if (await strike(path, reply, after, body ?? SAMPLE)) return reply;
    if (file) return sendFile(path, { type: file.type, body: body! }, request, reply);
    // Viewers ask whether a model exists before they load it, from any origin, so they may read the "no", too.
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
