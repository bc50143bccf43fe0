/** Where a line of the cut list comes from. */
export abstract class BudgetItemOriginate {
  static readonly SYSTEM = 1; // the drawing
  static readonly FORMULA = 2; // a formula of the catalog
  static readonly MANUAL = 3; // the user

  static readonly LABELS: Readonly<Record<string, string>> = {
    [BudgetItemOriginate.SYSTEM]: '系统算料',
    [BudgetItemOriginate.FORMULA]: '公式算料',
    [BudgetItemOriginate.MANUAL]: '手动添加',
  };
}
