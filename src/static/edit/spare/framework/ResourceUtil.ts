export class ResourceUtil {
  /** Numbers the elements from 1 on, in list order. */
  static arrangeIndices(list?: readonly { index: number }[] | null): void {
    list?.forEach((item, i) => (item.index = i + 1));
  }
}
