import { type GetOptions, HttpUtils } from './HttpUtils';
import { isFile } from './Reply';
import { isMissing } from './request';

/** A JSON file that a server keeps; null when it can't be had, undefined when the server has none at that address. */
export function loadFile(url: string, options: GetOptions = {}): Promise<object | null | undefined> {
  return new Promise((resolve) => {
    const onResult = ({ data }: { readonly data: unknown }): void => resolve(isFile(data) ? data : null);
    const onFault = (failure: unknown): void => resolve(isMissing(failure) ? undefined : null);
    HttpUtils.get(url, null, onResult, onFault, options);
  });
}
