import { KXObject } from '@edit/framework/core/KXObject';
import { AbstractError } from '@edit/framework/errors/errors';
import type { MatrixLike } from './Matrix';

/**
 * Base of the plane figures. It parses the constructor's arguments before a subclass's field initialisers would run, so
 * subclasses `declare` their fields and set them in `__initProp`.
 */
export abstract class Geom2D extends KXObject {
  constructor(...args: unknown[]) {
    super();
    this.parse(...this.resolveArgs(args));
  }

  /** A single list stands for its entries. */
  protected resolveArgs(args: unknown[]): unknown[] {
    const [only] = args;
    return args.length === 1 && Array.isArray(only) ? (only as unknown[]) : args;
  }

  /** Sets up the fields the first time, and leaves them alone afterwards. */
  protected __initProp(): void {}

  /** Replaces the figure's state; each class declares the forms it takes. */
  parse(..._args: unknown[]): void {
    throw new AbstractError('parse');
  }

  transform(_matrix: MatrixLike): void {
    throw new AbstractError('transform');
  }

  /** Copies this figure's state into the target, and answers the target. */
  cloneAttributes(_target: this): this {
    throw new AbstractError('cloneAttributes');
  }

  clone(): this {
    return this.cloneAttributes(new (this.constructor as new () => this)());
  }
}
