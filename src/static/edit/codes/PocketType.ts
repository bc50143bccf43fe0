/** Kinds of casing around a wall opening. The values are shown as they stand. */
export abstract class PocketType {
  static readonly POCKET_NONE = '无'; // no casing
  static readonly POCKET_DOUBLE_CENTER = '双包占中'; // boards on both faces of the wall, with cover plates
  static readonly POCKET_DOUBLE_INSIDE = '双包占内'; // boards on both faces, cover plates outdoors only
  static readonly POCKET_DOUBLE_OUTSIDE = '双包占外'; // boards on both faces, cover plates indoors only
  static readonly POCKET_HALF_INSIDE = '半包占内'; // a board outdoors, with cover plates
  static readonly POCKET_HALF_OUTSIDE = '半包占外'; // a board indoors, with cover plates
  static readonly POCKET_INSIDE = '内包套'; // a board indoors
  static readonly POCKET_OUTSIDE = '外包套'; // a board outdoors
  static readonly POCKET_DOUBLE_CENTER_NOPLATE = '双包占中无扣板'; // boards on both faces
}
