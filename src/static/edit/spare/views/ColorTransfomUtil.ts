import { NoInstance } from '@edit/framework/core/NoInstance';

/** Would tint the views of parts whose catalog entry is gone; they keep their colours. */
export class ColorTransfomUtil extends NoInstance {
  static change(_view: object, _color: number): void {}

  static reset(_view: object): void {}
}
