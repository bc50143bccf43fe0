import { phone } from '@phone/platform/Phone';
import { platformAddress } from '../askPlatform';
import { dropCopies } from '../dropCopies';
import { once } from '../once';
import { httpUpload, type ReplyEnvelope, type Result } from '../plusHttp';
import { press } from '../press';

const QUESTION = { title: '照片没有上传', content: '没有收到服务器的回复，是否重新上传？' };

/**
 * Sends a photo of the building site, one at a time. The answer has the names of all photos of the order. Who took it with
 * the app has it nowhere else, so it is kept until it has arrived or isn't wanted any more.
 */
export async function sendPhoto(orderid: string, file: string): Result<ReplyEnvelope> {
  const address = platformAddress('orders', 'imgup');
  const send = (): Result<ReplyEnvelope> =>
    press(`${address} ${file}`, { orderid }, (fields) => httpUpload(address, fields, { file }, { loading: '上传中' }));
  const reply = await once(`photo ${orderid}`, async () => {
    for (;;) {
      const answer = await send();
      if (answer || !(await phone.ask(QUESTION))) return answer;
    }
  });
  void dropCopies(file);
  return reply;
}
