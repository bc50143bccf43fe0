import { IDUtil } from './IDUtil';

const offered = new WeakMap<object, readonly string[]>();

/** Root of the editor's objects: each knows its class, its number and the interfaces it offers. */
export class KXObject {
  /** Interface names that this class adds to those of its base. */
  static readonly interfaces: readonly string[] = ['IID', 'IName', 'IDestroy'];

  // Set when first asked for: lines and points are made by the thousand.
  declare private _vid: number | undefined;
  declare private _instanceName: string | undefined;

  /** Unique among all library objects of this page. */
  get vid(): number {
    return (this._vid ??= IDUtil.generateID());
  }

  get instanceName(): string {
    return this._instanceName ?? '';
  }

  set instanceName(value: string) {
    this._instanceName = value;
  }

  get className(): string {
    return this.constructor.name;
  }

  /** Names of all interfaces the object offers, those of its bases first. */
  get discriminator(): readonly string[] {
    let names = offered.get(this.constructor);
    if (!names) offered.set(this.constructor, (names = interfacesOf(this.constructor as typeof KXObject)));
    return names;
  }

  /** Releases what the object holds. */
  destroy(): void {}
}

function interfacesOf(type: typeof KXObject): readonly string[] {
  if (type === KXObject) return type.interfaces;
  const inherited = interfacesOf(Object.getPrototypeOf(type) as typeof KXObject);
  return Object.hasOwn(type, 'interfaces') ? [...inherited, ...type.interfaces] : inherited;
}
