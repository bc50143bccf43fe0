/** Kinds of casing around a wall opening. The values are shown as they stand. */
export abstract class PocketType {
  static readonly POCKET_NONE = '无'; // no casing
  static readonly POCKET_DOUBLE_CENTER = '双包占中'; // double wrap, centred; cover plates on both faces of the wall
  static readonly POCKET_DOUBLE_INSIDE = '双包占内'; // double wrap, inner; cover plates on one face
  static readonly POCKET_DOUBLE_OUTSIDE = '双包占外'; // double wrap, outer; cover plates on one face
  static readonly POCKET_HALF_INSIDE = '半包占内'; // half wrap, inner; cover plates on one face
  static readonly POCKET_HALF_OUTSIDE = '半包占外'; // half wrap, outer; cover plates on one face
  static readonly POCKET_INSIDE = '内包套'; // inner casing; no cover plates
  static readonly POCKET_OUTSIDE = '外包套'; // outer casing; no cover plates
  static readonly POCKET_DOUBLE_CENTER_NOPLATE = '双包占中无扣板'; // double wrap, centred, without cover plates
}
