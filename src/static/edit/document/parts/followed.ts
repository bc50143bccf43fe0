import type { Linked, VO } from '@edit/framework/records/VO';

type Ctor<T> = new (...args: any[]) => T; // a mixin's base takes any arguments

/**
 * A link that other records follow: what a whole is given, by its id or as the record, its pieces are given too.
 *
 *     class PartYarnData extends followed(PartFillData, 'profile', findYarn, (yarn) => yarn.children) {}
 *
 * declares `profile` and `profileID`.
 */
export function followed<B extends Ctor<VO>, K extends string, T extends Linked>(
  Base: B,
  name: K,
  find: (id: string) => T | null,
  followers: (record: InstanceType<B>) => readonly object[] | null,
): B & Ctor<Record<K, T | null> & Record<`${K}ID`, string>> {
  type Self = InstanceType<B> & Record<string, unknown>;
  const key = `${name}ID`;

  function write(record: Self, member: string, store: () => void): void {
    const { [key]: id, [name as string]: target } = record;
    store();
    if (record[key] === id && record[name] === target) return;
    for (const follower of (followers(record) ?? []) as Record<string, unknown>[]) follower[member] = record[member];
  }

  const Followed = class extends Base {};
  Object.defineProperties(Followed.prototype, {
    [key]: {
      configurable: true,
      get(this: Self) {
        return this.getProperty(key);
      },
      set(this: Self, id: string) {
        write(this, key, () => this.setProperty(key, id));
      },
    },
    [name]: {
      configurable: true,
      get(this: Self) {
        return this.getLink(key, find);
      },
      set(this: Self, target: T | null) {
        write(this, name, () => this.setLink(key, target));
      },
    },
  });
  return Followed as unknown as B & Ctor<Record<K, T | null> & Record<`${K}ID`, string>>;
}
