import { type AnyClass, ModuleRegistry } from './ModuleRegistry';
import { NoInstance } from './NoInstance';

/** Ancestors compared before a class counts as unrelated. */
const DEEPEST = 11;

/** Where the library would learn about its classes; it describes none. */
export const ClassMetaStubs = {
  describeType: (): string => '',
  getQualifiedSuperclassName: (): string => '',
  getQualifiedClassName: (): string => '',
  getTimer: (): number => Date.now(),
};

/** Finds classes by name and names by value. */
export class ClassUtil extends NoInstance {
  /** Lower-case names of the plain value kinds. */
  static readonly METADATA: Readonly<Record<string, true>> = {
    null: true,
    number: true,
    string: true,
    boolean: true,
    undefined: true,
  };
  static readonly CLASS_DIC = new Map<string, AnyClass>();
  static readonly NAME_DIC = new Map<string, unknown>();
  static readonly QUALIFIED_NAME_DIC = new Map<string, unknown>();
  static readonly INFO_DIC = new Map<string, unknown>();

  /** A new object of the class, or nothing when its construction fails. */
  static construct<T, A extends unknown[]>(type: new (...args: A) => T, ...args: A): T | undefined {
    try {
      return new type(...args);
    } catch {
      return undefined; // callers skip what can't be built
    }
  }

  static getClass(value: unknown): AnyClass | undefined {
    return ClassUtil.getClassByName(ClassUtil.getClassName(value));
  }

  static getClassByName(name: string): AnyClass | undefined {
    let type = ClassUtil.CLASS_DIC.get(name);
    if (!type && name && (type = ModuleRegistry.getClass(name))) ClassUtil.CLASS_DIC.set(name, type);
    return type;
  }

  static getClassName(value: unknown): string {
    if (Array.isArray(value)) return 'Array';
    if (typeof value === 'boolean') return 'Boolean';
    if (typeof value === 'string') return 'String';
    if (typeof value === 'number') return 'Number';
    if (value == null) return 'null';
    if (typeof value === 'function') return value.name;
    const own = Object.hasOwn(value, 'className') ? (value as { className: unknown }).className : undefined;
    return typeof own === 'string' && own ? own : (value.constructor?.name ?? 'Object');
  }

  static validateMetadata(value: unknown): boolean {
    return ClassUtil.validateMetadataByClassName(ClassUtil.getClassName(value));
  }

  static validateMetadataByClassName(name: string): boolean {
    return Object.hasOwn(ClassUtil.METADATA, name);
  }

  /** True when the class derives from the base; everything derives from Object. */
  static validateSubclass(type: unknown, base: unknown): boolean {
    if (base === Object) return true;
    if (typeof type !== 'function' || typeof base !== 'function') return false;
    let ancestor: unknown = Object.getPrototypeOf(type);
    for (let i = 0; i < DEEPEST && ancestor; i++, ancestor = Object.getPrototypeOf(ancestor))
      if (ancestor === base) return true;
    return false;
  }

  static validateSubclassName(_name: string, _base: string): boolean {
    return false;
  }

  static obtainInfomation(value: unknown): null | undefined {
    return value == null ? null : undefined;
  }

  static getPropertyClass(_value: unknown, _name: string): AnyClass | undefined {
    return undefined;
  }

  static getFunctionName(): string {
    return '';
  }

  static getSuperClassNameArray(_value: unknown, _qualified = true, _depth = 1): null {
    return null;
  }
}
