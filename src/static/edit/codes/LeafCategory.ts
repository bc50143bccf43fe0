/** Category of a leaf scheme; the values are those of LeafType. */
export abstract class LeafCategory {
  static readonly BRIGHT = '0'; // scheme of a fixed light
  static readonly ACTIVE = '1'; // scheme of an opening leaf
}
