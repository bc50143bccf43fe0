import type { Endpoint, Endpoints } from '../calls/Endpoint';
import { Refusal } from '../calls/Refusal';
import { ACCOUNT } from '../endpoints/account';
import { ERP } from '../endpoints/erp';
import { PAGES } from '../endpoints/pages';
import { PLATFORM } from '../endpoints/platform';
import { REPORT } from '../endpoints/report';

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

/** @param name see `nameOf` */
export const findEndpoint = (name: string): Endpoint => ENDPOINTS.get(name) ?? UNKNOWN;

/** The name of the call that is asked for, undefined for files and the built pages. */
export function nameOf(
  path: string,
  query: ReadonlyMap<string, unknown>,
  body?: ReadonlyMap<string, unknown>,
): string | undefined {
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
