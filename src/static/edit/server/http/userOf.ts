import { parseMap } from '@edit/framework/records/VO';
import { isPage } from '@shared/requests/isPage';
import { request, toForm } from './request';

/** In seconds. */
const PATIENCE = 12;

export interface User {
  readonly id: string;
  readonly name: string;
}

/** The user who is signed in with a key; null when its session has ended. Rejects when nobody answers. */
export async function userOf(loginHost: string, key: string | null): Promise<User | null> {
  const wish = { method: 'POST', body: toForm({ key }), seconds: PATIENCE } as const;
  const { data } = await request(`${loginHost}yunapi/index/currentUser`, wish);
  if (isPage(data)) throw new Error('another server has answered');
  const { clerk_id, keyok, name } = parseMap(data) ?? {};
  return Number(keyok) === 1 ? { id: String(clerk_id), name: String(name ?? '') } : null;
}
