import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { LibraryFlow } from '@edit/workflow/library/LibraryFlow';

/** The guide shown before the first plan: what it leads to closes it. */
export class GuildLogic extends DWLogic {
  displayView(visible: boolean): void {
    this.logics.design.displayView(this.views.guild, visible);
  }

  exit(): void {
    this.displayView(false);
    this.logics.design.exit();
  }

  /** Starts from the window library. */
  apply(): void {
    this.displayView(false);
    this.logics.modeling.displayView(true, LibraryFlow.GUIDE, true);
  }

  freedom(): void {
    CVPrompt.show('功能开发中，敬请期待！');
  }

  manageProjects(): void {
    this.displayView(false);
    this.logics.project.displayView(true, 'mine', true);
  }

  manageOrders(): void {
    this.displayView(false);
    this.logics.orderManager.displayView(true, 'manager', true);
  }
}
