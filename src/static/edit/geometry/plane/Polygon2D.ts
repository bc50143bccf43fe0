import { ArgumentInvalidError, ArgumentPolygonVertexError, IndexOutOfRangeError } from '@edit/framework/errors/errors';
import { Geom2D } from './Geom2D';
import { Matrix2DHelper } from './Matrix2DHelper';
import type { MatrixLike } from './Matrix';
import { Point } from './Point';
import type { PointLike } from './Point';

/** A closed outline of straight edges; the last one leads back to the first vertex. */
export class Polygon2D extends Geom2D {
  declare __vertexes: Point[];
  /** How many vertices can be reached by index: none before there are three. */
  declare private __numVertexes: number;

  constructor(points: readonly PointLike[]);
  constructor(...points: PointLike[]);
  constructor(...args: unknown[]) {
    // As one list, so that the arguments arrive as they were given: a list of one point stays a list.
    super(args);
  }

  protected override __initProp(): void {
    if (this.__vertexes) return;
    this.__vertexes = [];
    this.__numVertexes = 0;
  }

  override parse(...args: any[]): void {
    this.__initProp();
    if (args.length !== 1) this.resolvePoints(args);
    else if (Array.isArray(args[0])) this.resolvePoints(args[0]);
    else throw new ArgumentInvalidError();
  }

  /** Copies the points, without neighbours that are equal and without a repeated first point. */
  private resolvePoints(points: readonly PointLike[]): void {
    const kept: Point[] = [];
    for (const { x, y } of points) {
      const last = kept[kept.length - 1];
      if (!last || last.x !== x || last.y !== y) kept.push(new Point(x, y));
    }
    if (kept.length > 1 && kept[0]!.equals(kept[kept.length - 1]!)) kept.pop();
    this.__vertexes = kept;
    this.__numVertexes = kept.length >= 3 ? kept.length : 0;
  }

  get vertexes(): Point[] {
    return this.__vertexes;
  }

  get numVertexes(): number {
    return this.__vertexes.length;
  }

  /** Takes the point itself, at the end when no index is given. */
  addVertex(point: Point, index = this.__numVertexes): void {
    this.__vertexes.splice(Math.max(0, Math.min(index, this.__numVertexes)), 0, point);
    this.__numVertexes = this.__vertexes.length;
  }

  getVertex(index: number): Point {
    const vertex = index < this.__numVertexes ? this.__vertexes[index] : undefined;
    if (!vertex) throw new IndexOutOfRangeError();
    return vertex;
  }

  modifyVertex(point: PointLike, index: number): void {
    this.getVertex(index).copyFrom(point);
  }

  removeVertex(index: number): void {
    this.getVertex(index);
    if (this.__numVertexes <= 3) throw new ArgumentPolygonVertexError();
    this.__vertexes.splice(index, 1);
    this.__numVertexes = this.__vertexes.length;
  }

  override transform(matrix: MatrixLike): void {
    this.__vertexes = this.__vertexes.map((vertex) => Matrix2DHelper.transformPoint(matrix, vertex));
  }

  override cloneAttributes(target: this): this {
    target.__vertexes = this.__vertexes.map((vertex) => vertex.clone());
    target.__numVertexes = this.__numVertexes;
    return target;
  }
}
