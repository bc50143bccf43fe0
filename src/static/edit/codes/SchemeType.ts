/** Kind of the catalog scheme that a part was built from; together with the id it finds the scheme. */
export abstract class SchemeType {
  static readonly FRAME = 'frame';
  static readonly STICK = 'stick';
  static readonly LEAF = 'leaf';
  static readonly FAN = 'fan';
  static readonly GLASS = 'glass';
  static readonly STICK_FAN = 'stickFan';
  static readonly RAIL = 'rail';
  static readonly CORNER = 'corner';
  static readonly BOM_CORNER = 'bomCorner';
  static readonly TRANSFER = 'transfer';
}
