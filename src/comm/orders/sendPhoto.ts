import { platformAddress } from '../askPlatform';
import { dropCopies } from '../dropCopies';
import { once } from '../once';
import { httpUpload, type ReplyEnvelope, type Result } from '../plusHttp';
import { press } from '../press';

/** Sends a photo of the building site, one at a time. The answer has the names of all photos of the order. */
export async function sendPhoto(orderid: string, file: string): Result<ReplyEnvelope> {
  const address = platformAddress('orders', 'imgup');
  const reply = await once(`photo ${orderid}`, () =>
    press(`${address} ${file}`, { orderid }, (fields) => httpUpload(address, fields, { file }, { loading: '上传中' })),
  );
  void dropCopies(file);
  return reply;
}
