/** Where a plan comes from. */
export abstract class SourceType {
  static readonly YUN = '1'; // plan of the platform's shared library
  static readonly BRAND = '2'; // a brand's public plan, to be saved as one's own before it is ordered
  static readonly MINE = '3'; // the user's own plan
}
