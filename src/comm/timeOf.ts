import { dateFormatForSecond } from './tooler';

/** Above it a time can't be in seconds any more. */
const LATEST = 1e11;

/** Day and time of a server's moment, which comes in seconds or in ms; nothing for none. */
export function timeOf(moment: unknown, withTime = true): string {
  const time = Number(moment) || 0;
  return dateFormatForSecond(time > LATEST ? time : time * 1000, withTime);
}
