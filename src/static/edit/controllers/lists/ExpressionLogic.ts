import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Profiles that depend on conditions. */
export class ExpressionLogic extends DWLogic {
  /** Gives a bar the profile that the expressions of its design ask for. */
  judgeSection(bar: PartSectionData): void {
    this.notBuilt('judgeSection');
  }
}
