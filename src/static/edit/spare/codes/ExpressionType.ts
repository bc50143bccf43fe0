/** Kind of a template's conditional expression. */
export abstract class ExpressionType {
  static readonly JUDGE_PROFILE = 1; // chooses a profile
  static readonly CONDITION_LIMIT = 2; // limits what may be built
}
