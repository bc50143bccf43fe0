import { ClassUtil } from '@edit/framework/core/ClassUtil';
import { Manager } from '@edit/framework/core/Manager';

/** Pools of idle objects by class name. */
export class ObjectManager extends Manager {
  static readonly MAP = new Map<string, object[]>();
  /** How many objects have ever been handed back. */
  static unsigned = 0;

  /** An idle object of the class, else a new one. */
  static borrow<T extends object, A extends unknown[]>(
    type: new (...args: A) => T,
    name = type.name,
    ...args: A
  ): T | undefined {
    return (ObjectManager.MAP.get(name)?.pop() as T | undefined) ?? ClassUtil.construct(type, ...args);
  }

  static remand(object: object, name = ClassUtil.getClassName(object)): void {
    ObjectManager.unsigned++;
    const pool = ObjectManager.MAP.get(name);
    if (!pool) ObjectManager.MAP.set(name, [object]);
    else if (!pool.includes(object)) pool.push(object);
  }

  static Length(type?: { name: string }, name = type?.name): number {
    return name === undefined ? ObjectManager.unsigned : (ObjectManager.MAP.get(name)?.length ?? 0);
  }
}
