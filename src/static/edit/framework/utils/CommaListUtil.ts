/** Reads items of texts such as "10,20,30"; an index past the end reads the first item. */
export class CommaListUtil {
  static getNumber(text: string, index: number): number {
    return Number(CommaListUtil.getString(text, index)) || 0;
  }

  static getString(text: string, index: number): string | undefined {
    if (!text) return '';
    const items = text.split(',');
    return items[index >= items.length ? 0 : index];
  }
}
