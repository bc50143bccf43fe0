/** Kind of a leaf in the 3D model. */
export abstract class D3LeafType {
  static readonly BRIGHT = '0';
  static readonly SLIDING = '1';
  static readonly CASEMENT = '2';
}
