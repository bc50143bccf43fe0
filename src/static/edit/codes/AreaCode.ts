/** Kind of an area of the design graph. */
export abstract class AreaCode {
  static readonly TOP = 0; // the whole opening of a frame
  static readonly SUB = 1; // an area made by splitting another one with mullions
  static readonly STICK_FAN = 2; // the area of a mullion inside a sash
}
