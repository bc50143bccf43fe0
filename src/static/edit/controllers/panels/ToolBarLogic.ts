import { DWLogic } from '@edit/framework/commands/DWLogic';
import { EventBus } from '@edit/framework/messages/EventBus';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { DesignLogic } from './DesignLogic';

/** The toolbar's actions. */
export class ToolBarLogic extends DWLogic {
  updateState(): void {
    this.views.toolBar?.updateState();
  }

  /** Checks the plan for what stands in the way of ordering it. */
  validate(): void {
    const { plan } = this;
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

  undo(): void {
    this.notBuilt('undo');
  }

  redo(): void {
    this.notBuilt('redo');
  }

  clear(): void {
    this.logics.project.clear();
  }

  create(): void {
    this.logics.project.newPlan();
  }

  save(): void {
    this.logics.project.save();
  }

  /** Deletes the parts whose design the catalog no longer has. */
  deleteNoExistScheme(): void {
    this.notBuilt('deleteNoExistScheme');
  }

  /** Whether there are such parts; the user is asked what to do with them. */
  hasNullScheme(): boolean {
    return this.notBuilt('hasNullScheme', false);
  }

  /** @param button where the text button is on the screen */
  text(button: RectangleLike): void {
    this.notBuilt('text');
  }

  pocket(): void {
    this.notBuilt('pocket');
  }

  /** The parts whose design the catalog no longer has. */
  checkSchemeExist(): object | null {
    return this.notBuilt('checkSchemeExist', null);
  }
}
