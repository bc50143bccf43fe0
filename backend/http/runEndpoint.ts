import { type Backend, type Call, Content, type Endpoint, Extended, JsonText } from '../calls/Endpoint';
import type { Fields } from '../calls/Fields';
import { Refusal, sessionEnded } from '../calls/Refusal';
import { refusalPage } from '../pages/html';
import { storageProblem } from '../state/Db';
import type { Member } from '../state/members/Members';
import { findEndpoint } from './findEndpoint';

const JSON_TYPE = 'application/json; charset=utf-8';

export interface Reply {
  readonly type: string;
  readonly body: string | Uint8Array;
  readonly more?: Content['more'];
}

/** The reply in the form that all clients read; a fault of our own is one too. */
export async function runEndpoint(backend: Backend, name: string, fields: Fields, problem?: Refusal): Promise<Reply> {
  const endpoint = findEndpoint(name);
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

/** Carries out a change, unless the same press has done it before. @returns the reply, then that of the first time */
async function change(name: string, endpoint: Endpoint, call: Call): Promise<string> {
  const { backend, fields, member } = call;
  const { db, presses } = backend;
  const press = fields.id('request_id');
  const known = (): string | undefined => (press ? presses.answerTo(member, name, press) : undefined);
  // Asked before the preparation, too, which would refuse a code that was used up.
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

function signedIn(backend: Backend, fields: Fields): Member {
  const member = backend.sessions.find(fields.id('key'));
  if (!member) throw sessionEnded();
  return member;
}
