import { NoInstance } from '@edit/framework/core/NoInstance';
import { TypeUtil } from '@edit/framework/core/TypeUtil';

/** A value as the wanted type, or null. */
export class CastUtil extends NoInstance {
  // Only the instance side counts.
  static conver<T>(value: unknown, type: abstract new (...args: any[]) => T): T | null {
    return value instanceof type ? value : null;
  }

  static converInterface<T>(value: T, type: string): T | null {
    return TypeUtil.isType(value, type) ? value : null;
  }
}
