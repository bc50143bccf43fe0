/*
 * Gathers fixed sizes, type numbers and placeholder classes. The placeholders accept calls but
 * store nothing: registering a font leaves LOADERS as it was, and containsFont answers false for
 * every name.
 */
import { Manager } from '@edit/framework/core/Manager';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** A smaller drawing area than the editor's own. */
export class DesignConstsCVERP {
  /**
   * The halves below are written out, not derived, so a change of size must be made in both
   * places.
   */
  static readonly SKETCH_W = 2000;
  static readonly SKETCH_H = 2000;
  static readonly HALF_SKETCH_W = 1000;
  static readonly HALF_SKETCH_H = 1000;
}

export class SerialConsts {
  /**
   * The numbers have gaps, so they can't serve as positions in a list.
   */
  static readonly TYPE_NONE = 0;
  static readonly TYPE_BASE = 1;
  static readonly TYPE_LEAF = 2;
  static readonly TYPE_OTHER = 3;
  static readonly TYPE_HARDWARE = 5;
  static readonly TYPE_GLASS = 9;
}

// Names that belong to the library's set without any work behind them.

export class BaleUtil {}

export class PackaUtil {}

export class FontManager extends Manager {
  static readonly LOADERS = new Map<string, unknown>();
  static registFont(_name: string, _loader: unknown): void {}
}

export class InteractManager extends Manager {}

export class DoubleClickUtil extends NoInstance {
  static readonly sprites = new Map<string, unknown>();
  static create(_display: unknown): void {}
  static remove(_display: unknown): void {}
}

export class FontUtil extends NoInstance {
  static readonly FONTS = new Map<string, unknown>();
  static containsFont(_name: string): boolean {
    return false;
  }
}
