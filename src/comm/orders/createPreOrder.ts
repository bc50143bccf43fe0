import { dropCopies } from '../files/dropCopies';
import { platformAddress } from '../requests/askPlatform';
import { type Fields, httpUpload, type ReplyEnvelope } from '../requests/plusHttp';
import { type Outcome, press, sendNew } from '../requests/press';
import { askOrders } from './askOrders';

/** Sends an intention, whose pictures go along as files. Their paths are in the order in which they are numbered. */
export async function createPreOrder(
  fields: Fields,
  paths: readonly string[],
  options: { readonly loading: string; readonly timeout: number },
): Promise<Outcome> {
  if (!paths.length) return sendNew(askOrders('createPreOrder', fields));
  const files = Object.fromEntries(paths.map((path, i) => [`file${i}`, path]));
  const address = platformAddress('orders', 'createPreOrder');
  const outcome = await sendNew(press(fields, (all) => httpUpload<ReplyEnvelope>(address, all, files, options)));
  if (outcome === true) void dropCopies(...paths);
  return outcome;
}
