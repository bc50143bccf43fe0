import { NoInstance } from '@edit/framework/core/NoInstance';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';

/** Reads the answers of order options, which the catalog keeps as text. */
export class OrderOptionValueUtil extends NoInstance {
  /** A number when the text reads as one, else the text without the blanks around it. */
  static convertValue(value: unknown): number | string {
    const text = String(value ?? '').trim();
    return text === '' || Number.isNaN(Number(text)) ? text : Number(text);
  }

  /** The answers of a comma-separated text. */
  static convertOptions(text: string | null | undefined): (number | string)[] {
    return text ? text.split(',').map((piece) => OrderOptionValueUtil.convertValue(piece)) : [];
  }

  /** Options by the variable that formulas read them by; a later one replaces an earlier one. */
  static retrieveVariableMap<T extends { variable: string }>(options?: readonly T[] | null): KeyedCollection<T> {
    return KeyedCollection.of(options ?? [], 'variable');
  }
}
