import type { Choice } from './Choice';

/** Which faces of a corner post count in its thickness and acreage. */
export abstract class CornerAcreageType {
  static readonly NONE = 0;
  static readonly A = 1; // its width
  static readonly B = 2; // its length
  static readonly AB = 3;

  static readonly PROVIDER: readonly Choice<number>[] = [
    { label: 'AB面', value: CornerAcreageType.AB },
    { label: 'B面', value: CornerAcreageType.B },
    { label: 'A面', value: CornerAcreageType.A },
    { label: '不参与', value: CornerAcreageType.NONE },
  ];
}
