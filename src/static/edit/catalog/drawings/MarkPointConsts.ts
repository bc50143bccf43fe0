/** Marks on a drawing, and which way they point. */
export abstract class MarkPointConsts {
  static readonly DIR_HOR = 1;
  static readonly DIR_VER = 2;

  static readonly TYPE_INSERT = 0;
  static readonly TYPE_START = 1;
  static readonly TYPE_END = 2;
  static readonly TYPE_TRACK = 3;
  static readonly TYPE_LINSERT = 4;
  static readonly TYPE_METAL = 5;
}
