/** A call that is answered with a text for the user instead of its payload. */
export class Refusal extends Error {
  /** 401 signs the client out at once: only for a missing, unknown or expired session. */
  constructor(
    text: string,
    readonly code: 400 | 401 = 400,
    /** Beside the text, for clients that offer a way on. */
    readonly more: Readonly<Record<string, unknown>> = {},
  ) {
    super(text);
  }
}

export const sessionEnded = (): Refusal => new Refusal('登录已过期，请重新登录', 401);
