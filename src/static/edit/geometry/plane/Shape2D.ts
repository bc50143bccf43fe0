import { ArgumentShapeNotCloseError } from '@edit/framework/errors/errors';
import type { Arc2D } from './Arc2D';
import { Geom2D } from './Geom2D';
import type { MatrixLike } from './Matrix';
import { Point } from './Point';
import { Vector2D } from './Vector2D';

export type Section = Vector2D | Arc2D;

/** Sections may miss each other by this share of their length, or by a distance in mm that counts as none. */
const GAP = 0.1;
const CLOSED = 0.0005;

/** A closed outline of segments and arcs, each starting where the one before ends. A circle is two arcs. */
export class Shape2D extends Geom2D {
  declare __sections: Section[];
  /** The starts of the sections. */
  declare __vertices: Point[];

  constructor(sections: readonly Section[]);
  /** Without sections: a square of 1 mm, clockwise from the origin. */
  constructor(...sections: Section[]);
  constructor(...args: unknown[]) {
    super(...args);
  }

  protected override __initProp(): void {
    if (this.__sections) return;
    this.__sections = [];
    this.__vertices = [];
  }

  override parse(...args: any[]): void {
    this.__initProp();
    if (args.length === 0) this.resolveSegments(unitSquare());
    // A single section would have to be a full circle, which no arc is.
    else if (args.length === 1) throw new ArgumentShapeNotCloseError();
    else this.resolveSegments(args);
  }

  private resolveSegments(sections: readonly Section[]): void {
    sections.forEach((section, i) => {
      const next = sections[(i + 1) % sections.length]!;
      const gap = Point.distance(section.__end, next.__start);
      const length = Point.distance(section.__start, section.__end);
      if (!(gap < CLOSED || gap <= GAP * length)) throw new ArgumentShapeNotCloseError();
    });
    this.__sections = sections.map((section) => section.clone());
    this.__vertices = this.__sections.map((section) => section.start);
  }

  get sections(): readonly Section[] {
    return this.__sections;
  }

  get vertices(): readonly Point[] {
    return this.__vertices;
  }

  get numVertices(): number {
    return this.__vertices.length;
  }

  override transform(matrix: MatrixLike): void {
    for (const section of this.__sections) section.transform(matrix);
    this.__vertices = this.__sections.map((section) => section.start);
  }

  override cloneAttributes(target: this): this {
    target.__sections = this.__sections.map((section) => section.clone());
    target.__vertices = this.__vertices.map((vertex) => vertex.clone());
    return target;
  }
}

const unitSquare = (): Vector2D[] => [
  new Vector2D(0, 0, 1, 0),
  new Vector2D(1, 0, 1, 1),
  new Vector2D(1, 1, 0, 1),
  new Vector2D(0, 1, 0, 0),
];
