import type { pinyin as PinyinOf } from 'pinyin-pro';
import { NoInstance } from '@edit/framework/core/NoInstance';

let pinyin: typeof PinyinOf | null = null;

/** Chinese texts by the first letters of their pinyin, as search fields use them. */
export class CNUtil extends NoInstance {
  /** Loads the readings (145 kB) when they are first needed; until then characters stay as they are. */
  static async load(): Promise<void> {
    pinyin ??= (await import('pinyin-pro')).pinyin;
  }

  /** Whole words at once, since readings depend on them: 厦 is X in 厦门. */
  static convert(text: string): string {
    return text.replace(/[\u4e00-\u9fa5]+/g, initials).toUpperCase();
  }

  static char(char: string): string {
    return CNUtil.convert(char);
  }

  static isCN(text: string): boolean {
    return /^[\u4e00-\u9fa5]$/.test(text);
  }

  static sort<T>(list: T[]): T[] {
    return list;
  }
}

const initials = (words: string): string =>
  pinyin?.(words, { pattern: 'first', toneType: 'none', type: 'array' }).join('') ?? words;
