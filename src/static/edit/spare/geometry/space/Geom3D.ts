import { KXObject } from '@edit/framework/core/KXObject';
import { AbstractError } from '@edit/framework/errors/errors';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';

/**
 * Base of the shapes in space. The constructor parses its arguments, so a shape's fields are declared without
 * initialisers and set in `__initProp`.
 */
export abstract class Geom3D extends KXObject {
  constructor(...args: unknown[]) {
    super();
    this.__initProp();
    this.parse(...args);
  }

  protected __initProp(): void {}

  /** Reads the shape from one of its forms, told apart by their number of arguments. */
  abstract parse(...args: unknown[]): void;

  /** Copies the whole state into the target. */
  abstract cloneAttributes(target: this): this;

  clone(): this {
    return this.cloneAttributes(new (this.constructor as new () => this)());
  }

  transform(_matrix: Matrix4Like): void {
    throw new AbstractError('transform');
  }
}
