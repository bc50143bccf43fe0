import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Points that the pointer snaps to. */
export class AssistLogic extends DWLogic {
  /** For a canvas without a plan. */
  clear(): void {
    this.logics.ruler.clear();
  }
}
