/** Measures of the drawing, in mm unless stated. */
export class DesignConsts {
  /** Local storage key of the user's preferences. */
  static readonly TITLE = 'DEVarizuze';

  /** Decimal digits to which two places or lengths of a design are compared. */
  static readonly ACCURACY = 2;

  /** The sketch area; its size is also where searches for a bounding box start from. */
  static readonly SKETCH_W = 20000;
  static readonly SKETCH_H = 20000;
  static readonly HALF_SKETCH_W = 10000;
  static readonly HALF_SKETCH_H = 10000;
  static readonly SKETCH_CENTER = { x: 10000, y: 10000 } as const;

  /** Widths that bars are drawn with, whatever their profile. */
  static readonly THICKNESS_SECTION_FRAME = 50;
  static readonly THICKNESS_SECTION_STICK = 50;
  /** Only where the corner post itself gives no thickness. */
  static readonly THICKNESS_SECTION_CORNER = 80;
  static readonly THICKNESS_SECTION_FAN = 40;
  static readonly THICKNESS_SECTION_BATTEN = 20;
  static readonly THICKNESS_SECTION_STICK_FAN = 50;
  static readonly THICKNESS_SECTION_TRANSFER = 10;

  /** Between two levels of rulers. */
  static readonly THICKNESS_RULER = 160;

  static readonly SAPWOOD_SKETCH_W = 2000;
  static readonly SAPWOOD_SKETCH_H = 2000;
  static readonly SAPWOOD_HALF_SKETCH_W = 1000;
  static readonly SAPWOOD_HALF_SKETCH_H = 1000;

  static readonly DASH_WEIGHT = 8;
  static readonly DASH_WIDTH = 40;
  static readonly DAST_GRAP = 40;

  static readonly PLANFORM_FRAME_HEIGHT = 200;
  static readonly PLANFORM_STICK_HEIGHT = 180;
  static readonly PLANFORM_FAN_HEIGHT = 80;
  static readonly PLANFORM_FAN_GAP = 20;
  static readonly PLANFORM_LINE_COLOR = 0x111111;
  static readonly PLANFORM_FILL_COLOR = 0xd7d7d7;
  static readonly PLANFORM_FRAME_LINE_DASH = 0x979797;
}
