/** The lists of the navigator panel. */
export class NavigatorListType {
  static readonly FRAME = 'frame';
  static readonly STICK = 'stick';
  static readonly LEAF = 'leaf';
  static readonly BRIGHT = 'bright';
  static readonly ACTIVE = 'active';
  static readonly COLOR = 'color';
  static readonly CORNER = 'corner';
  static readonly LIBRARY = 'library';
}
