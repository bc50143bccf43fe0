/**
 * How a mullion's end meets the bar it runs into. For every type but DIRECT_T that bar is cut in two at the mullion.
 */
export abstract class LapTypeStick {
  static readonly DIRECT_T = '90A'; // square, against the unbroken bar
  static readonly DIRECT_D = '90D'; // both pieces butt square against the mullion
  static readonly DIVIDE_L = '45L'; // the left piece is mitred, the right one butts square
  static readonly DIVIDE_R = '45R'; // the right piece is mitred, the left one butts square
  static readonly DIRECT_L = '90L';
  static readonly DIRECT_R = '90R';

  static readonly LABELS: Readonly<Record<string, string>> = {
    [LapTypeStick.DIRECT_T]: '直接-通',
    [LapTypeStick.DIRECT_D]: '直接-断',
    [LapTypeStick.DIVIDE_L]: '平分-左',
    [LapTypeStick.DIVIDE_R]: '平分-右',
    [LapTypeStick.DIRECT_L]: '直接-左',
    [LapTypeStick.DIRECT_R]: '直接-右',
  };
}
