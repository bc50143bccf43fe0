import { Geom2D } from '@edit/geometry/plane/Geom2D';
import { KXMatrix } from '../space/KXMatrix';

/** Holds the six coefficients of a conic section. What kind of conic they give is not worked out. */
export class Conics2D extends Geom2D {
  declare A: number;
  declare B: number;
  declare C: number;
  declare D: number;
  declare E: number;
  declare F: number;

  override parse(A = 0, B = 0, C = 0, D = 0, E = 0, F = 0): void {
    this.resolveConics(A, B, C, D, E, F);
  }

  resolveConics(A: number, B: number, C: number, D: number, E: number, F: number): void {
    Object.assign(this, { A, B, C, D, E, F });
  }

  get matrix(): KXMatrix {
    return new KXMatrix(3);
  }

  get degenerate(): boolean {
    return false;
  }

  get discriminant(): string {
    return '';
  }

  override cloneAttributes(target: this): this {
    target.resolveConics(this.A, this.B, this.C, this.D, this.E, this.F);
    return target;
  }
}
