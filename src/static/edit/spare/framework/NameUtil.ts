import { NoInstance } from '@edit/framework/core/NoInstance';

/** Gives names that haven't been given yet: "rail_0", "rail_1". */
export class NameUtil extends NoInstance {
  /** The last number of each prefix. */
  static readonly INDEXES: Record<string, number> = Object.create(null);

  static createName(prefix: string): string {
    const { INDEXES } = NameUtil;
    INDEXES[prefix] = (INDEXES[prefix] ?? -1) + 1;
    return `${prefix}_${INDEXES[prefix]}`;
  }

  /** Lets the numbers go on after a name that comes from elsewhere. */
  static registName(name: string): void {
    const { INDEXES } = NameUtil;
    const [prefix = '', text = ''] = name.split('_');
    if (/^\d+$/.test(text)) INDEXES[prefix] = Math.max(INDEXES[prefix] ?? 0, Number(text));
  }
}
