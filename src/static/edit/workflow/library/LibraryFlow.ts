/** Where the window library was opened from, and so where closing it leads. */
export class LibraryFlow {
  static readonly START = 0;
  static readonly GUIDE = 1;
  static readonly PLATFORM = 2;
  static readonly NEW = 3;
  /** For one more opening of the open order. */
  static readonly ORDER = 4;
}
