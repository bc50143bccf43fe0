import { HttpUtils } from './HttpUtils';
import { isFile } from './Reply';

/** A JSON file that a server keeps; nothing when it can't be had. */
export function loadFile(url: string, cache = false): Promise<object | null> {
  return new Promise((resolve) => {
    const onResult = ({ data }: { readonly data: unknown }): void => resolve(isFile(data) ? data : null);
    HttpUtils.get(url, null, onResult, () => resolve(null), { cache });
  });
}
