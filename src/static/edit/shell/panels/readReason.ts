export interface Reason {
  /** Number that the server or the request gives to the failure, for support. */
  readonly code: string;
  /** What the user reads. */
  readonly reason: string;
  /** Where it happened, with what was sent. */
  readonly address: string;
}

/** Replies that refuse without a word. */
const UNKNOWN = '服务器返回异常，请稍后重试！';

/** "400：没有权限", with an address on a line of its own, in its parts. Any other text is all reason. */
export function readReason(text: string): Reason {
  const [, code = '', told = text] = /^(\d{3,}) *[:：]([^]*)$/.exec(text) ?? [];
  const [reason = '', ...address] = told.split(/(?:，请检查|\n)\s*url[:：]\s*|\n(?=https?:\/\/)/);
  return { code, reason: reason.trim() || (code && UNKNOWN), address: address.join(' ').trim() };
}
