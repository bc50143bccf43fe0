import { isPage } from '@shared/requests/isPage';
import { type GetOptions, HttpUtils } from './HttpUtils';
import { isFile } from './Reply';
import { isMissing } from './request';

/** What became of a request for a file: "damaged" is one that has come, but is cut off or empty. */
type Outcome = { readonly file: object } | 'missing' | 'damaged' | 'lost';

export function requestFile(url: string, options: GetOptions = {}): Promise<Outcome> {
  return new Promise((resolve) => {
    const onResult = ({ data }: { readonly data: unknown }): void => {
      if (isFile(data)) resolve({ file: data });
      else resolve(typeof data === 'string' && !isPage(data) ? 'damaged' : 'lost');
    };
    const onFault = (failure: unknown): void => resolve(isMissing(failure) ? 'missing' : 'lost');
    HttpUtils.get(url, null, onResult, onFault, options);
  });
}

/** A JSON file that a server keeps; null when it can't be had, undefined when the server has none at that address. */
export async function loadFile(url: string, options: GetOptions = {}): Promise<object | null | undefined> {
  const outcome = await requestFile(url, options);
  if (typeof outcome === 'object') return outcome.file;
  return outcome === 'missing' ? undefined : null;
}
