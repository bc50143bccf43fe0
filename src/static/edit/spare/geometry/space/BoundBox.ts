import { KXObject } from '@edit/framework/core/KXObject';

type Axis = 0 | 1 | 2;

/** A box along the axes. Whatever is written, no size falls below 0 and each maximum is minimum plus size. */
export class BoundBox extends KXObject {
  private readonly min = [0, 0, 0];
  private readonly size = [0, 0, 0];

  constructor(x = 0, y = 0, z = 0, length = 0, width = 0, height = 0) {
    super();
    this.parse(x, y, z, length, width, height);
  }

  /** @param length along x @param width along y @param height along z */
  parse(x: number, y: number, z: number, length: number, width: number, height: number): void {
    [this.x, this.y, this.z] = [x, y, z];
    [this.length, this.width, this.height] = [length, width, height];
  }

  // Writing the corner moves the box, writing a size moves the maximum, writing a bound moves that bound alone.

  get x(): number {
    return this.min[0]!;
  }
  set x(value: number) {
    this.min[0] = value;
  }
  get y(): number {
    return this.min[1]!;
  }
  set y(value: number) {
    this.min[1] = value;
  }
  get z(): number {
    return this.min[2]!;
  }
  set z(value: number) {
    this.min[2] = value;
  }

  get length(): number {
    return this.size[0]!;
  }
  set length(value: number) {
    this.size[0] = Math.max(0, value);
  }
  get width(): number {
    return this.size[1]!;
  }
  set width(value: number) {
    this.size[1] = Math.max(0, value);
  }
  get height(): number {
    return this.size[2]!;
  }
  set height(value: number) {
    this.size[2] = Math.max(0, value);
  }

  get minX(): number {
    return this.x;
  }
  set minX(value: number) {
    this.lower(0, value);
  }
  get minY(): number {
    return this.y;
  }
  set minY(value: number) {
    this.lower(1, value);
  }
  get minZ(): number {
    return this.z;
  }
  set minZ(value: number) {
    this.lower(2, value);
  }

  get maxX(): number {
    return this.x + this.length;
  }
  set maxX(value: number) {
    this.length = value - this.x;
  }
  get maxY(): number {
    return this.y + this.width;
  }
  set maxY(value: number) {
    this.width = value - this.y;
  }
  get maxZ(): number {
    return this.z + this.height;
  }
  set maxZ(value: number) {
    this.height = value - this.z;
  }

  private lower(axis: Axis, value: number): void {
    const max = this.min[axis]! + this.size[axis]!;
    this.min[axis] = Math.min(value, max);
    this.size[axis] = max - this.min[axis]!;
  }
}
