import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The guide shown before the first plan. */
export class GuildLogic extends DWLogic {
  displayView(visible: boolean): void {
    this.logics.design.displayView(this.views.guild, visible);
  }
}
