import { appConfig } from './appConfig';
import { type Fields, httpPost, type ReplyEnvelope, type Result } from './plusHttp';

export const platformAddress = (app: string, fnn: string): string =>
  `${appConfig.cvnHost}mapi/index.php?app=${app}&fnn=${fnn}`;

/** Asks one of the platform's apps for one of its functions. */
export function askPlatform<T = any>(app: string, fnn: string, fields: Fields = {}): Result<ReplyEnvelope<T>> {
  return httpPost<ReplyEnvelope<T>>(platformAddress(app, fnn), fields);
}
