/** Machining targets; a store names its own in "craft_company". */
export abstract class CraftCompany {
  static readonly MAIN_CNC = 'main cnc';
}
