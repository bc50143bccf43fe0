import { DWLogic } from '@edit/framework/commands/DWLogic';
import { EventBus } from '@edit/framework/messages/EventBus';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { DesignLogic } from './DesignLogic';

/** The toolbar's actions. */
export class ToolBarLogic extends DWLogic {
  updateState(): void {
    this.views.toolBar?.updateState();
  }

  /** Checks the plan for what stands in the way of ordering it. */
  validate(): void {
    const plan = this.config.project.data;
    const { createValidation } = DesignLogic;
    if (plan?.needValidate && createValidation) this.execute(createValidation(plan));
  }

  /** The page follows the mode that the editor is in. */
  switchMode(mode: DWConfig['editMode']): void {
    this.logics.design.switchMode(mode);
    this.updateState();
    this.views.menu?.updateState();
    EventBus.emit('mode', mode);
  }
}
