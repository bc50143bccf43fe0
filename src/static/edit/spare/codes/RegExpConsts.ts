/** What the number fields of the price and discount dialogs accept. */
export abstract class RegExpConsts {
  /** A factor; the discount dialog also checks its range. */
  static readonly DISCOUNT = /^[01](\.\d{1,2})?$/;
  static readonly REGEXP1 = /^\d+(\.\d{1,2})?$/;
  static readonly REGEXP2 = /^-?\d+(\.\d{1,2})?$/;
  static readonly REGEXP3 = /^\d+(\.\d{1,4})?$/;
}
