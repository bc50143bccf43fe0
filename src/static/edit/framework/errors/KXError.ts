import { IDUtil } from '../core/IDUtil';
import { RegexpUtil } from './RegexpUtil';

/** Base of the errors that report misuse of the library. */
export class KXError extends Error {
  readonly vid = IDUtil.generateID();
  instanceName = '';

  /** @param template the message, its tags filled with the values */
  constructor(template = '', ...values: unknown[]) {
    super(RegexpUtil.replaceTag(template, ...values));
    this.name = this.className;
  }

  get className(): string {
    return this.constructor.name;
  }

  destroy(): void {}
}
