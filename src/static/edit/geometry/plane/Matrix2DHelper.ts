import type { MatrixLike } from './Matrix';
import { Point } from './Point';
import type { PointLike } from './Point';

/** Matrices of either kind, the geometry's own and the renderer's. */
export class Matrix2DHelper {
  static transformPoint(m: MatrixLike, p: PointLike): Point {
    return new Point(m.a * p.x + m.c * p.y + m.tx, m.b * p.x + m.d * p.y + m.ty);
  }

  /** Changes m: it then does what it did, followed by n. */
  static concat(m: MatrixLike, n: MatrixLike): void {
    const { a, b, c, d, tx, ty } = m;
    m.a = n.a * a + n.c * b;
    m.b = n.b * a + n.d * b;
    m.c = n.a * c + n.c * d;
    m.d = n.b * c + n.d * d;
    m.tx = n.a * tx + n.c * ty + n.tx;
    m.ty = n.b * tx + n.d * ty + n.ty;
  }
}
