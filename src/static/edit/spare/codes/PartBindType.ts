/** What of the design graph a part hangs on. */
export abstract class PartBindType {
  static readonly AREA = 'area';
  static readonly EDGE = 'edge';
  static readonly VERTEX = 'vertex';
}
