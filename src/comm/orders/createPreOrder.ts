import { platformAddress } from '../requests/askPlatform';
import { httpUpload, type ReplyEnvelope, type Result } from '../requests/plusHttp';
import { press } from '../requests/press';
import { askOrders } from './askOrders';

/** Sends an intention, whose pictures go along as files. Their paths are in the order in which they are numbered. */
export function createPreOrder(
  fields: Readonly<Record<string, unknown>>,
  paths: readonly string[],
  options: { readonly loading: string; readonly timeout: number },
): Result<ReplyEnvelope> {
  if (!paths.length) return askOrders('createPreOrder', fields);
  const files = Object.fromEntries(paths.map((path, i) => [`file${i}`, path]));
  const address = platformAddress('orders', 'createPreOrder');
  return press(address, fields, (all) => httpUpload(address, all, files, options));
}
