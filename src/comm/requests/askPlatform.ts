import { appConfig } from '../appConfig';
import { type Fields, httpPost, type ReplyEnvelope, type Result } from './plusHttp';
import { look, press } from './press';

export const platformAddress = (app: string, fnn: string): string =>
  `${appConfig.cvnHost}mapi/index.php?app=${app}&fnn=${fnn}`;

const READS: ReadonlySet<string> = new Set(['list', 'getone']);

/** Has one of the platform's apps add or change something. */
export function changePlatform<T = any>(app: string, fnn: string, fields: Fields): Result<ReplyEnvelope<T>> {
  const address = platformAddress(app, fnn);
  return press<T>(address, fields, (all) => httpPost<ReplyEnvelope<T>>(address, all));
}

/** Asks one of the platform's apps for one of its functions. */
export function askPlatform<T = any>(app: string, fnn: string, fields: Fields = {}): Result<ReplyEnvelope<T>> {
  const ask = (): Result<ReplyEnvelope<T>> => httpPost<ReplyEnvelope<T>>(platformAddress(app, fnn), fields);
  return READS.has(fnn) ? look(platformAddress(app, ''), ask) : ask();
}
