/*
 * Holds fixed numbers for drawing sizes and kinds, followed by classes whose methods do nothing or
 * give a fixed answer. The number classes don't refer to one another, so values that belong
 * together have to be kept in step by hand. The maps are static, one for each class, and the
 * methods beside them neither read nor fill them.
 */
import { Manager } from '../core/Manager';
import { NoInstance } from '../core/NoInstance';

/** A smaller drawing area than the editor's own. */
export class DesignConstsCVERP {
  static readonly SKETCH_W = 2000;
  static readonly SKETCH_H = 2000;
  /**
   * Written out as a number, not derived from the width above, so a new size needs both changed.
   */
  static readonly HALF_SKETCH_W = 1000;
  static readonly HALF_SKETCH_H = 1000;
}

export class SerialConsts {
  static readonly TYPE_NONE = 0;
  static readonly TYPE_BASE = 1;
  static readonly TYPE_LEAF = 2;
  static readonly TYPE_OTHER = 3;
  static readonly TYPE_HARDWARE = 5;
  static readonly TYPE_GLASS = 9;
}

/** Kinds of material, as the store's ERP numbers them. */
export class MaterielConstsCVERP {
  /**
   * The tens digits 1, 5 and 9 also occur as values in SerialConsts, as 5 does for 51; 6 has no
   * counterpart there.
   */
  static readonly TYPE_FRAMEMAIN = 11;
  static readonly TYPE_FRAMEAUXI = 12;
  static readonly TYPE_MULLIONMAIN = 13;
  static readonly TYPE_SASHMAIN = 14;
  static readonly TYPE_SASHAUXI = 15;
  static readonly TYPE_GLAZINGBEAD = 16;
  static readonly TYPE_LENGTHACCESSORY = 17;
  static readonly TYPE_NUMACCESSORY = 18;
  static readonly TYPE_HARDWARECOTROL = 51;
  static readonly TYPE_HARDWARETRANSFORM = 52;
  static readonly TYPE_LOCK = 53;
  static readonly TYPE_CONNECTING = 54;
  static readonly TYPE_RUBBERSTRIP = 61;
  static readonly TYPE_BRUSH = 62;
  static readonly TYPE_CORNERBRACE = 63;
  static readonly TYPE_GLASS = 91;
  static readonly TYPE_GAUZE = 92;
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
    // Even a name that is a key of FONTS gets this answer.
    return false;
  }
}
