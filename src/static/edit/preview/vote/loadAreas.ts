import { PreviewEnv } from '../PreviewEnv';
import { formOf, request } from '../data/request';
import { AreaIndex, type Region } from './AreaIndex';

let index: Promise<AreaIndex> | undefined;

/** Once for the page. Without an answer there are no entries, and the next form asks again. */
export function loadAreas(): Promise<AreaIndex> {
  const url = `${PreviewEnv.getShortHost}/mapi/index.php?app=count_client&fnn=get_allarea`;
  index ??= request(url, formOf({ deep: 3 }))
    .then((reply) => new AreaIndex(Array.isArray(reply?.datas) ? (reply.datas as Region[]) : []))
    .catch((error: unknown) => {
      console.warn(error);
      index = undefined;
      return new AreaIndex([]);
    });
  return index;
}
