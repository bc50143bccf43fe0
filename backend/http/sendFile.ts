import type { FastifyReply, FastifyRequest } from 'fastify';
import { createHash } from 'node:crypto';

/** Pages anywhere may show a file, but the file itself never runs as one. */
const HEADERS = {
  'x-content-type-options': 'nosniff',
  'content-security-policy': "default-src 'none'; style-src 'unsafe-inline'; sandbox",
};

/** Pictures, sheets and photos get a new name with every upload, lists of published windows a new number. */
const NAMED_ANEW = /^data\/upload\/((plan|order|wall)\/(.+\/)?[\da-f]{32}\.\w+|model\/\w+\/list\d+\.png)$/;
/** The catalog's pictures, textures and films, but not the windows that may be published anew. */
const PICTURED = /^data\/upload\/demo\/(?!published\/).+\.(png|jpg|mp4)$/;

/**
 * How long browsers keep a file. Drawings of profiles aren't kept here: the editor does so itself, until the catalog
 * says that it has changed, and must then get the new ones.
 */
function lifeOf(path: string): string {
  if (NAMED_ANEW.test(path)) return 'max-age=31536000, immutable';
  return PICTURED.test(path) ? 'max-age=86400' : 'no-cache';
}

export interface StoredFile {
  readonly type: string;
  readonly body: string | Uint8Array;
}

/** Sends a stored file, or says that the copy the browser has is still good. */
export function sendFile(path: string, { body, type }: StoredFile, request: FastifyRequest, reply: FastifyReply) {
  reply.headers(HEADERS).header('cache-control', lifeOf(path)).type(type);
  if (!body.length) return reply.send(body);
  const tag = `"${createHash('sha1').update(body).digest('base64url')}"`;
  reply.header('etag', tag);
  if (request.headers['if-none-match'] === tag) return reply.code(304).send();
  return sendPart(body as Uint8Array, request, reply);
}

/** Players of films ask for a file piece by piece. */
function sendPart(body: Uint8Array, request: FastifyRequest, reply: FastifyReply): FastifyReply {
  reply.header('accept-ranges', 'bytes');
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? [];
  if (first === undefined) return reply.send(body);
  const start = Number(first);
  const end = Math.min(last ? Number(last) : Infinity, body.length - 1);
  if (start > end) return reply.code(416).header('content-range', `bytes */${body.length}`).send();
  reply.code(206).header('content-range', `bytes ${start}-${end}/${body.length}`);
  return reply.send(body.subarray(start, end + 1));
}
