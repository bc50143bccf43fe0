import type { FastifyReply } from 'fastify';
import { setTimeout as sleep } from 'node:timers/promises';
import { Refusal } from '../calls/Refusal';

type Spoil = (reply: FastifyReply, text: string, body: string | Uint8Array) => void;

const json = (body: object): Spoil => {
  return (reply) => void reply.type('application/json; charset=utf-8').send(JSON.stringify(body));
};
const refusal =
  (code: number): Spoil =>
  (reply, error) =>
    json({ code, datas: { error } })(reply, error, '');

/** Spoilt replies that a client may get in place of the true one. */
const ACTIONS: Readonly<Record<string, Spoil>> = {
  drop: (reply) => {
    reply.hijack();
    reply.raw.destroy();
  },
  cut: (reply, _text, body) => {
    const bytes = Buffer.from(body);
    reply.hijack();
    reply.raw.setHeaders(
      new Map([
        ['access-control-allow-origin', '*'],
        ['content-length', String(bytes.length)],
      ]),
    );
    reply.raw.write(bytes.subarray(0, bytes.length / 2), () => reply.raw.destroy());
  },
  empty: (reply) => void reply.send(''),
  html: (reply) => void reply.type('text/html; charset=utf-8').send('<!doctype html><title>Proxy</title><p>502</p>'),
  code400: refusal(400),
  code401: refusal(401),
  code500: json({ code: 500 }),
  nodatas: json({ code: 200 }),
  status: (reply) => void reply.status(500).send(''),
};

const DELAY = 'delay';

/** @param match name of a call, with or without its server, path of a file, or "*" */
export const isMeant = (match: string, name: string): boolean =>
  match === '*' || name === match || name.endsWith(` ${match}`);

interface Rule {
  readonly id: number;
  /** The calls and files that it strikes, as `isMeant` reads it. */
  readonly match: string;
  readonly action: string;
  readonly text: string;
  readonly ms: number;
  /** Only after the work: the save has happened, but the reply is lost. */
  readonly after: boolean;
  skip: number;
  times: number;
}

/** Switches that make calls fail the way networks, proxies and servers do. */
export class Faults {
  private rules: Rule[] = [];
  private last = 0;

  add(wish: Readonly<Record<string, unknown>>): Rule {
    const { match, action, text, ms, skip, times, after } = wish;
    if (typeof match !== 'string' || typeof action !== 'string') throw new Refusal('match and action are texts');
    if (action !== DELAY && !Object.hasOwn(ACTIONS, action)) throw new Refusal(`no such action: ${action}`);
    const count = (value: unknown, missing: number): number => (value === undefined ? missing : Number(value));
    const rule: Rule = {
      id: ++this.last,
      match,
      action,
      text: typeof text === 'string' ? text : '测试错误',
      ms: count(ms, 0),
      after: after === true,
      skip: count(skip, 0),
      times: count(times, Infinity),
    };
    this.rules.push(rule);
    return rule;
  }

  list(): readonly Rule[] {
    return this.rules;
  }

  /** @param id of a rule, or nothing for all */
  remove(id?: number): void {
    this.rules = id === undefined ? [] : this.rules.filter((rule) => rule.id !== id);
  }

  /** True when the reply has been spoilt and nothing more may be sent. */
  async strike(name: string, reply: FastifyReply, after: boolean, body: string | Uint8Array): Promise<boolean> {
    let spoilt: Rule | undefined;
    for (const rule of this.rules) {
      if (!isMeant(rule.match, name) || rule.after !== after || (spoilt && rule.action !== DELAY)) continue;
      if (rule.skip > 0) rule.skip--;
      else if (rule.times > 0) {
        rule.times--;
        if (rule.action === DELAY) await sleep(rule.ms);
        else spoilt = rule;
      }
    }
    if (spoilt) ACTIONS[spoilt.action]!(reply, spoilt.text, body);
    return spoilt !== undefined;
  }
}
