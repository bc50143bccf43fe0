import { BomUtil } from '@edit/catalog/products/BomUtil';
import { BrandUtil } from '@edit/catalog/products/BrandUtil';
import type { Command } from '@edit/framework/commands/Command';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { parseMap } from '@edit/framework/records/VO';
import { LoadingDisplayCommand } from '@edit/framework/session/LoadingDisplayCommand';
import { RunMode } from '@edit/framework/session/RunMode';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { D3InvokeType } from '@edit/model3d/D3InvokeType';
import { ModelingLoadDataCommand } from '@edit/server/products/ModelingLoadDataCommand';
import { ProjectOpenNewestCommand } from './kept/ProjectOpenNewestCommand';
import { LibraryFlow } from './library/LibraryFlow';
import { ProjectOpenCommand } from './opening/ProjectOpenCommand';
import { OrderIntensionLoadDataCommand } from './orders/OrderIntensionLoadDataCommand';
import { OrderLoadDataCommand } from './orders/OrderLoadDataCommand';

/** Where another page leaves a plan for the editor. */
const HANDED_OVER = 'local_plan';
/** The platform's own pages, as opposed to an order or a plan there. */
const PAGES: readonly number[] = [
  D3InvokeType.HOME,
  D3InvokeType.WALL,
  D3InvokeType.MENNU,
  D3InvokeType.SELECT,
  D3InvokeType.MAX3D,
];

/** Last of the start: decides what the user sees first. */
export class InitProjectCommand extends DWCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { modeling, order, project } = this.config;
    if (this.openHandedOver()) return;
    if (order.intentionID) this.queue(new OrderIntensionLoadDataCommand(order.intentionID), this.hideLoading);
    else if (project.projectID) this.queue(new ProjectOpenNewestCommand(project.projectID));
    else if (modeling.modelingID && modeling.data)
      this.queue(new ModelingLoadDataCommand(modeling.data), new ProjectOpenCommand(modeling.data));
    else {
      if (order.orderID) this.queue(new OrderLoadDataCommand(order.orderID));
      this.offer();
      this.queue(this.hideLoading);
    }
  }

  private get hideLoading(): Command {
    return new LoadingDisplayCommand(false);
  }

  private queue(...commands: Command[]): void {
    for (const command of commands) this.presenter.execute(command);
  }

  /** A plan is handed over once. One that can't be read doesn't hold up the start. */
  private openHandedOver(): boolean {
    const { local } = StorageUtil;
    const text = local.getItem(HANDED_OVER);
    if (!text || text === 'null') return false;
    local.setItem(HANDED_OVER, '');
    const plan = parseMap(text);
    if (plan) this.logics.project.open(plan, { local: true });
    else CVAlert.show('提示', '方案数据无效！');
    return plan !== null;
  }

  /** Without a plan the user begins with the guide, or with the choice of a product. */
  private offer(): void {
    const { bom, brand, modeling: library, order, runMode, showGuild, yun } = this.config;
    const { guild, modeling } = this.logics;
    if (showGuild) return guild.displayView(true);
    if (!brand.brandID) {
      const fromPage = runMode === RunMode.CVN && PAGES.includes(yun.invokeType);
      modeling.displayView(true, fromPage ? LibraryFlow.PLATFORM : LibraryFlow.START, !order.orderID);
      return;
    }
    library.brand = brand.data = BrandUtil.retrieveData(brand.brandID);
    bom.data = BomUtil.retrieveData(bom.bomID);
    modeling.displayBPPanel(true);
    if (bom.bomID) modeling.displayView(true);
  }
}
