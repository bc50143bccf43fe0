import { Consts } from '@edit/framework/core/Consts';

/** Texts of notices. */
export abstract class NoticeConsts extends Consts {
  /** {url} stands for the address of the request. */
  static readonly REQUEST_TIMEOUT = '请求 {url} 超时！';
}
