/** What a drawing consists of. */
export abstract class GraphicsConsts {
  static readonly POINT = 'point';
  static readonly LINES = 'lines';
  static readonly CIRCLES = 'circles';
  static readonly ARCS = 'arcs';
  /**
   * SectionData hands each entry to PolygonData whole, where the keys above hold flat lists of
   * numbers.
   */
  static readonly POLYLINES = 'polylines';
  static readonly MARKPOINT = 'markpoint';
  static readonly MARKLINES = 'marklines';
}
