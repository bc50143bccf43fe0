interface Point {
  x: number;
  y: number;
}

/** An upright dimension line of the casing drawing. The drawing moves the points and fills in the text. */
export class PocketRulerData {
  static readonly TYPE_POCKET = 1; // wall covered by the casing profile
  static readonly TYPE_PLATE = 2; // wall covered by cover plates
  static readonly TYPE_FRAME = 3; // wall taken by the frame
  static readonly TYPE_WALL = 4; // thickness of the wall
  static readonly TYPE_PLATE_ITEM = 5; // height of one cover plate
  static readonly TYPE_PLATE_REMAINDER = 6; // what is left of the cut plate
  static readonly TYPE_EMPTY = 7; // wall that nothing covers

  readonly start: Point;
  readonly end: Point;

  /** @param edit whether the number may be tapped and changed */
  constructor(
    public type: number,
    x: number,
    y1: number,
    y2: number,
    public edit = true,
    public text = '',
  ) {
    this.start = { x, y: y1 };
    this.end = { x, y: y2 };
  }
}
