import {
  ArgumentInvalidError,
  ArgumentPolygonColineError,
  ArgumentPolygonNonCoplanarError,
  ArgumentPolygonVertexError,
  IndexOutOfRangeError,
} from '@edit/framework/errors/errors';
import { MathConsts } from '@edit/geometry/MathConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import { Matrix4LiteHelper } from './Matrix4LiteHelper';
import { Plane3D } from './Plane3D';
import { Point3DUtil } from './Point3DUtil';

const { ACCURACY, ACCURACY_DOUBLE } = MathConsts;
const { crossProduct, dotProduct, subtract, X_AXIS, Y_AXIS } = Vector3DHelper;

/** A flat outline in space. Its normal follows the turn from the first edge to the next that isn't parallel to it. */
export class Polygon3D extends Plane3D {
  declare private __vertices: Vector3[];

  /** The points one by one or as a list. */
  override parse(...args: any[]): void {
    if (args.length === 1) this.resolveVector(args[0]);
    else this.resolvePoints(args);
  }

  resolveVector(points: readonly Vector3Like[]): void {
    if (!Array.isArray(points)) throw new ArgumentInvalidError();
    this.resolvePoints(points);
  }

  /** Without neighbours that are equal and without a repeated first point. */
  resolvePoints(points: readonly Vector3Like[]): void {
    const vertices: Vector3[] = [];
    for (const point of points) {
      const last = vertices.at(-1);
      if (!last || !Point3DUtil.equal(point, last, ACCURACY)) vertices.push(Vector3.from(point));
    }
    if (vertices.length > 1 && Point3DUtil.equal(vertices[0]!, vertices.at(-1)!, ACCURACY)) vertices.pop();
    if (vertices.length < 3) throw new ArgumentPolygonVertexError();
    const normal = normalOf(vertices);
    this.resolveDotNo(vertices[0]!, normal);
    this.__vertices = vertices;
  }

  /** The corners themselves, not copies. */
  get vertices(): Vector3[] {
    return this.__vertices;
  }

  get numVertices(): number {
    return this.__vertices.length;
  }

  // Single corners may leave the plane, which stays as it is: a change can take several of them.

  /** Takes the point itself, at the end when no index is given. */
  addVertex(p: Vector3, index = this.numVertices): void {
    this.__vertices.splice(MathUtil.clamp(index, 0, this.numVertices), 0, p);
  }

  getVertex(index: number): Vector3 {
    return Vector3.from(this.vertexAt(index));
  }

  modifyVertex(p: Vector3Like, index: number): void {
    Vector3DHelper.copyFrom(this.vertexAt(index), p);
  }

  removeVertex(index: number): void {
    this.vertexAt(index);
    if (this.numVertices === 3) throw new ArgumentPolygonVertexError();
    this.__vertices.splice(index, 1);
  }

  private vertexAt(index: number): Vector3 {
    const vertex = this.__vertices[index];
    if (!vertex) throw new IndexOutOfRangeError();
    return vertex;
  }

  /** Turns the normal round; the plane's coefficients stay. */
  overturn(): void {
    Vector3DHelper.copyFrom(this.__normal, subtract(new Vector3(), this.__normal));
  }

  override clone(): this {
    // Any triangle will do: there is no polygon without corners.
    const triangle = new (this.constructor as new (...points: Vector3Like[]) => this)(new Vector3(), X_AXIS, Y_AXIS);
    return this.cloneAttributes(triangle);
  }

  override cloneAttributes(target: this): this {
    super.cloneAttributes(target);
    target.__normal = Vector3.from(this.__normal);
    target.__vertices = this.__vertices.map(Vector3.from);
    return target;
  }

  override h5transform(matrix: Matrix4Like): void {
    super.h5transform(matrix);
    this.__vertices = this.__vertices.map((vertex) => Matrix4LiteHelper.transformVector(matrix, vertex));
  }
}

/** Of the vertices' plane, and not of unit length. */
function normalOf(vertices: readonly Vector3[]): Vector3 {
  const [origin] = vertices as [Vector3];
  const edges = vertices.map((vertex, i) => Vector3DUtil.direction(subtract(vertices[i + 1] ?? origin, vertex)));
  const [first] = edges as [Vector3];
  const other = edges.find((edge) => !MathUtil.equal(Math.abs(dotProduct(edge, first)), 1, ACCURACY_DOUBLE));
  if (!other) throw new ArgumentPolygonColineError();
  const normal = crossProduct(first, other);
  const isFlat = vertices.every((vertex) =>
    MathUtil.isZero(dotProduct(Vector3DUtil.direction(subtract(vertex, origin)), normal), ACCURACY_DOUBLE),
  );
  if (!isFlat) throw new ArgumentPolygonNonCoplanarError();
  return normal;
}
