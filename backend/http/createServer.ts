import fastifyStatic from '@fastify/static';
import fastify, { type FastifyError, type FastifyInstance } from 'fastify';
import { resolve } from 'node:path';
import { html, refusalPage } from '../pages/html';

/** In ms: the most that is taken, at the 30 kB a second that clients still wait for. */
const SLOWEST_REQUEST = 2 * 3600_000;
/** In ms: a request that sends nothing for so long is given up, since its beginning takes memory. */
const SILENCE = 60_000;

/** A server that answers nothing yet. @param staticDir folder of the built pages, for `reply.sendFile` */
export async function createServer(staticDir?: string): Promise<FastifyInstance> {
  // Clients keep idle connections open; closing isn't to wait for them.
  const app = fastify({
    requestTimeout: SLOWEST_REQUEST,
    connectionTimeout: SILENCE,
    forceCloseConnections: true,
  });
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
  return app;
}
