import { useStore } from '@phone/store';
import { once } from '../requests/once';
import { toast } from '../tooler';
import { askAccount } from './askAccount';

/** Until another code may be asked for, in seconds. */
const WAIT = 60;

const REFUSALS: Readonly<Record<number, string>> = {
  300: '添加日志失败',
  400: '执行失败',
  502: '发送次数过多',
  503: '手机号码错误',
};

/** Has a code sent to a phone. False when that is refused, which the user has been told. */
export async function sendCode(mobile: string): Promise<boolean> {
  const reply = await once('code', () => askAccount('seccode/sendcode', { mobile }));
  if (!reply) return false;
  const answer = Number(reply.data); // a bare number
  if (answer !== 200) toast(REFUSALS[answer] ?? '验证码发送失败');
  return answer === 200;
}

/** Sends one and begins to wait. The waiting is the same for all forms, and goes on when a form is closed. */
export async function requestCode(mobile: string, done = ''): Promise<void> {
  const store = useStore();
  if (store.second || !(await sendCode(mobile))) return;
  if (done) toast(done);
  store.startCount(WAIT);
}
