import { ClassUtil } from './ClassUtil';
import { NoInstance } from './NoInstance';

/** Tests values by class, class name or interface name. */
export class TypeUtil extends NoInstance {
  /** A text that begins with "I" names an interface, any other text a class. */
  static isType(value: unknown, type: unknown): boolean {
    if (typeof type === 'string')
      return type.startsWith('I')
        ? ((value as { discriminator?: readonly string[] } | null)?.discriminator?.includes(type) ?? false)
        : TypeUtil.hasClassName(value, type);
    if (type === String) return typeof value === 'string';
    if (type === Number) return typeof value === 'number';
    if (type === Array) return Array.isArray(value);
    return typeof type === 'function' && value instanceof type;
  }

  /** Compares the object's own class only; the names of its bases never match. */
  static hasClassName(value: unknown, name: string): boolean {
    return value != null && ClassUtil.getClassName(value) === name;
  }
}
