/** Which brands are listed. */
export abstract class BrandType {
  static readonly STORE = '1'; // the store's own
  static readonly CHANNEL = '2'; // those of the store's distribution channel
  static readonly ALL = '3';
  static readonly COLLECT = '4'; // brands of the user's favourite series
}
