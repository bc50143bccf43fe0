import type { Choice } from '@edit/codes/Choice';

/** Where the base line lies across a profile, as a fraction of its width. */
export abstract class SectionBaseline {
  static readonly PROVIDER: readonly Choice<number>[] = [
    { label: '左', value: 0 },
    { label: '中', value: 0.5 },
    { label: '右', value: 1 },
  ];
}
