import { Consts } from '@edit/framework/core/Consts';

/** Modifier keys, to be combined as bits. */
export abstract class KeyboardConsts extends Consts {
  static readonly NONE = 0;
  static readonly SHIFT = 1;
  static readonly CTRL = 2;
  static readonly ALT = 4;
}
