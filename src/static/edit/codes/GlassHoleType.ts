/** The corner that the offsets of a glass hole are measured from. */
export abstract class GlassHoleType {
  static readonly FRAME_LEFT_TOP = '框左上'; // where none is stored
  static readonly FRAME_RIGHT_TOP = '框右上';
  static readonly FRAME_LEFT_BOTTOM = '框左下';
  static readonly FRAME_RIGHT_BOTTOM = '框右下';
  static readonly GLASS_LEFT_TOP = '玻璃左上';
  static readonly GLASS_RIGHT_TOP = '玻璃右上';
  static readonly GLASS_LEFT_BOTTOM = '玻璃左下';
  static readonly GLASS_RIGHT_BOTTOM = '玻璃右下';
}
