import { NoInstance } from '@edit/framework/core/NoInstance';
import { parseMap } from '@edit/framework/records/VO';
import { Boot } from '@edit/framework/session/Boot';
import { flashvars } from '@edit/framework/session/flashvars';
import { readHosts } from '@phone/settings/hosts';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { PageHttpClient } from '@edit/kit/PageHttpClient';
import { codeOf, errorOf, type Reply } from '@edit/server/http/Reply';
import type { Fields } from '@edit/server/http/request';
import { SessionRenewal } from '@edit/server/http/SessionRenewal';
import { urlCache } from './urlCache';

const CLIENT = '3dsysapp';

/** A refusal by the servers, with a text for the user. */
export class SignInError extends Error {}

/** What a session needs to know. Nothing of it is stored before the platform lets the account use the app. */
interface Grant {
  readonly key: string;
  readonly storeID: string;
  /** Servers of the store, by the name they are stored under. */
  readonly hosts: Readonly<Record<string, string>>;
  /** For the user. */
  readonly message: string;
}

/** Opens a session. The answer is a message for the user; refusals are `SignInError`s, all else is the network's fault. */
export class SignIn extends NoInstance {
  static async owner(userName: string, password: string): Promise<string> {
    SignIn.remember(userName, 'userLogin');
    const reply = await ask('yunapi/login/account', { type: 1, userName, password, client: CLIENT });
    const { ukey, store_id } = reply;
    if (codeOf(reply) === '401' || !ukey) throw refusal(reply);
    const erpHost = readServer(reply);
    return SignIn.enter({
      key: String(ukey),
      storeID: String(store_id ?? ''),
      hosts: { erpHost },
      message: errorOf(reply) || '登录成功',
    });
  }

  /** Into the store that the page's address names, else into the one of the build. */
  static async clerk(username: string, password: string): Promise<string> {
    SignIn.remember(username, 'clerkLogin');
    const store_id = Boot.getQueryString('store_id') || readHosts().storeID;
    const fields = { type: 1, username, password, client: CLIENT, login_type: 1, store_id };
    const reply = await ask('yunapi/login/clerkweb', fields, true);
    const clerk = parseMap(reply.datas);
    if (codeOf(reply) !== '200' || !clerk?.key || !clerk.store_id) throw refusal(reply);
    const key = String(clerk.key);
    const erpHost = readServer(await ask('yunapi/login/account', { key, client: CLIENT, store_id }));
    return SignIn.enter({
      key,
      storeID: String(clerk.store_id),
      hosts: { erpHost, comHost: erpHost },
      message: '登录成功',
    });
  }

  /** Remembers name and form for the next time. */
  private static remember(userName: string, form: string): void {
    StorageUtil.keep('userName', userName);
    StorageUtil.keep('loginForm', form);
  }

  private static async enter({ key, storeID, hosts, message }: Grant): Promise<string> {
    const { data } = await PageHttpClient.post(`${flashvars.cvnHost}mapi/index.php?app=member_index&fnn=index`, {
      key,
    });
    const reply = readReply(data);
    if (codeOf(reply) !== '200') throw refusal(reply);
    const member = parseMap(parseMap(reply.datas)?.member_info);
    if (Number(member?.is_allowapp) !== 1) throw new SignInError('权限不足，无法登录!');

    const isOwn = await SessionRenewal.isOwn(key, storeID);
    if (SessionRenewal.isRunning && !isOwn) throw new SignInError('请使用原来的账号登录！');
    if (!isOwn) StorageUtil.local.removeItem('clerk_id'); // the next page asks for it
    StorageUtil.local.removeItem('comHost'); // that of the clerk before
    for (const [name, text] of Object.entries({ ...hosts, key, store_id: storeID })) StorageUtil.keep(name, text);
    flashvars.key = key;
    urlCache.storeId = storeID;
    return message;
  }
}

async function ask(path: string, fields: Fields, form = false): Promise<Reply> {
  const { data } = await PageHttpClient.post(flashvars.loginHost + path, fields, form);
  return readReply(data);
}

function readReply(data: unknown): Reply {
  const reply = parseMap(data);
  if (!reply) throw new Error('no reply of the server');
  return reply;
}

const refusal = (reply: Reply): Error => {
  const text = errorOf(reply);
  return text ? new SignInError(text) : new Error('refused without a reason');
};

/** The store's own server. It speaks the protocol of the account server, which names it. */
function readServer(reply: Reply): string {
  const { url } = reply;
  // A reply that lets the user in has no text that explains a fault.
  if (codeOf(reply) === '200' && !url) throw new Error('no server of the store');
  if (typeof url !== 'string' || !url) throw refusal(reply);
  return `${new URL(flashvars.loginHost).protocol}//${url}/`;
}
