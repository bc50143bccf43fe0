/** Kind of a line of the price sheet. */
export abstract class PriceItemType {
  static readonly BASE = 1;
  static readonly MARKUP = 2;

  static readonly MAP: Readonly<Record<string, string>> = {
    [PriceItemType.BASE]: '基础部分',
    [PriceItemType.MARKUP]: '加价部分',
  };
}
