import { platformAddress } from '../askPlatform';
import { dropCopies } from '../dropCopies';
import { once } from '../once';
import { httpUpload, type ReplyEnvelope, type Result } from '../plusHttp';

/** Sends a photo of the building site, one at a time. The answer has the names of all photos of the order. */
export async function sendPhoto(orderid: string, file: string): Result<ReplyEnvelope> {
  const reply = await once(`photo ${orderid}`, () =>
    httpUpload(platformAddress('orders', 'imgup'), { orderid }, { file }, { loading: '上传中' }),
  );
  void dropCopies(file);
  return reply;
}
