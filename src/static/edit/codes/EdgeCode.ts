import type { Choice } from './Choice';

/** Kind of an edge of the design graph. */
export abstract class EdgeCode {
  static readonly LINE = 0;
  static readonly ARC = 1;
  static readonly COMPLEX = 9; // made of several pieces

  static readonly PROVIDER: readonly Choice<number>[] = [
    { label: '直线', value: EdgeCode.LINE },
    { label: '圆弧', value: EdgeCode.ARC },
  ];
}
