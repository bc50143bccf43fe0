export interface Reason {
  /** Number that the server or the request gives to the failure, for whoever is asked about it. */
  readonly code: string;
  /** What the user reads. */
  readonly reason: string;
  /** Where it happened, with what was sent. */
  readonly address: string;
}

/** "400：没有权限 https://…" in its parts. A text without them is all reason. */
export function readReason(text: string): Reason {
  const [, code = '', rest = ''] = /^\s*(\d{3})\s*[:：]\s*([\s\S]*)$/.exec(text) ?? [null, '', text];
  const at = rest.search(/\s*(?:，请检查)?\s*(?:url[:：]|https?:\/\/)/);
  const [reason, address] = at < 0 ? [rest, ''] : [rest.slice(0, at), rest.slice(at).trim()];
  return { code, reason: reason || text, address };
}
