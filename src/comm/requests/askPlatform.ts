import { appConfig } from '../appConfig';
import { type Fields, httpPost, type ReplyEnvelope, type Result } from './plusHttp';
import { press } from './press';

export const platformAddress = (app: string, fnn: string): string =>
  `${appConfig.cvnHost}mapi/index.php?app=${app}&fnn=${fnn}`;

/** Has one of the platform's apps add or change something. */
export const changePlatform = <T = any>(app: string, fnn: string, fields: Fields): Result<ReplyEnvelope<T>> =>
  press<T>(fields, (all) => askPlatform<T>(app, fnn, all));

/** Asks one of the platform's apps for one of its functions. */
export const askPlatform = <T = any>(app: string, fnn: string, fields: Fields = {}): Result<ReplyEnvelope<T>> =>
  httpPost<ReplyEnvelope<T>>(platformAddress(app, fnn), fields);
