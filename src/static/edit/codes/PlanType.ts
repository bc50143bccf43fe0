/** Where a stored plan lies. */
export abstract class PlanType {
  static readonly FOLDER = 1; // in a folder of plans; without a parent it begins one
  static readonly ALONE = 2;
}
