import { KXObject } from '@edit/framework/core/KXObject';

/** A function with the arguments it will be called with. */
export class Callback<A extends unknown[] = unknown[], R = unknown> extends KXObject {
  constructor(
    public callback: ((...args: A) => R) | null = null,
    public args: A = [] as unknown as A,
  ) {
    super();
  }

  get available(): boolean {
    return this.callback !== null;
  }

  call(): R | undefined {
    const { callback, args } = this;
    return callback?.(...args);
  }
}
