/** Whether a leaf opens. */
export abstract class LeafType {
  static readonly BRIGHT = '0';
  static readonly ACTIVE = '1';

  /**
   * Keyed by the values above: '1' gives 活动, an unlisted code undefined.
   */
  static readonly LABELS: Readonly<Record<string, string>> = {
    [LeafType.BRIGHT]: '固定',
    [LeafType.ACTIVE]: '活动',
  };
}
