import type { MenuData } from '@edit/catalog/codes/MenuData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The top menu and printing. */
export class MenuLogic extends DWLogic {
  /** Runs an entry of a menu by the operation it names. */
  executeMenuItemCallback(item: MenuData): void {
    this.notBuilt('executeMenuItemCallback');
  }

  create(): void {
    this.notBuilt('create');
  }

  open(): void {
    this.notBuilt('open');
  }

  save(): void {
    this.logics.project.save();
  }

  saveAs(): void {
    this.logics.project.saveAs();
  }

  exit(): void {
    this.notBuilt('exit');
  }

  publish(): void {
    this.logics.project.publish();
  }

  finish(): void {
    this.notBuilt('finish');
  }

  /** @param kind "bind" or "manager" */
  manageOrder(kind: string): void {
    this.notBuilt('manageOrder');
  }

  placeOrder(): void {
    this.logics.order.placeOrder();
  }

  bindOrder(): void {
    this.notBuilt('bindOrder');
  }

  budget(): void {
    this.logics.budget.displayView(true);
  }

  price(): void {
    this.logics.price.displayView(true);
  }

  setting(): void {
    this.logics.setting.displayView(true);
  }

  modelingSave(): void {
    this.notBuilt('modelingSave');
  }

  /** Opens a form with the plan. */
  printPlan(...args: unknown[]): void {
    this.notBuilt('printPlan');
  }
}
