/** Outcome of the last validation of a plan, frame or corner post. */
export abstract class ValidateStateConsts {
  static readonly UN_CHECKED = 0;
  static readonly PASSED = 1;
  static readonly FAILED = 2;
  static readonly LIMIT_WARING = 3; // passed with a warning
  static readonly LIMIT_FAILED = 4; // beyond what can be made

  static readonly LABELS: Readonly<Record<string, string>> = {
    [ValidateStateConsts.UN_CHECKED]: '数据验证',
    [ValidateStateConsts.PASSED]: '验算通过',
    [ValidateStateConsts.FAILED]: '验算未通过',
    [ValidateStateConsts.LIMIT_WARING]: '限制警告',
    [ValidateStateConsts.LIMIT_FAILED]: '限制未通过',
  };
}
