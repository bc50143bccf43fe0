import { Consts } from '@edit/framework/core/Consts';

/** Kinds of conic sections, told apart by the discriminant. */
export abstract class ConicsDiscriminantConsts extends Consts {
  static readonly POINT = 'point';
  static readonly LINE = 'line';
  static readonly INTERSECT_LINES = 'intersectLines';
  static readonly PARALLEL_LINES = 'parallelLines';
  static readonly ELLIPSE = 'ellipse';
  static readonly PARABOLA = 'parabola';
  static readonly HYPERBOLA = 'hyperbola';
}
