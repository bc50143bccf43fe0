import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Keyboard shortcuts. */
export class ShortKeyLogic extends DWLogic {
  undo(): void {
    this.notBuilt('undo');
  }

  redo(): void {
    this.notBuilt('redo');
  }

  projectSave(): void {
    this.notBuilt('projectSave');
  }

  projectCreate(): void {
    this.notBuilt('projectCreate');
  }

  projectValidate(): void {
    this.notBuilt('projectValidate');
  }

  orderPlace(): void {
    this.notBuilt('orderPlace');
  }

  orderBind(): void {
    this.notBuilt('orderBind');
  }

  /** Starts adding from the catalog with the keyboard. */
  addResource(kind: string): void {
    this.notBuilt('addResource');
  }
}
