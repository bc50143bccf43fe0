import { MenuData } from '@edit/catalog/business/MenuData';
import { Images } from '@edit/codes/Images';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';
import { RunMode } from '@edit/framework/session/RunMode';

/** Builds the top menu. The print templates come with their own load. */
export class InitMenuCommand extends DWCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { menu, modeling, project, runMode } = this.config;
    const entry = (label: string, callback: string): MenuData => new MenuData(label, null, callback);
    const file = new MenuData(
      '文件',
      Images.MENU_OPEN,
      '',
      90,
      true,
      null,
      entry('新建方案', 'create'),
      entry('打开方案', 'open'),
      entry('复制此方案', 'saveAs'),
      entry('打开订单', 'orderManagement'),
    );
    const print = new MenuData('打印', Images.MENU_PRINT, '', 160);
    const budget = new MenuData('快速下料', Images.MENU_REPORT, 'budget', 90, false);
    const quick = new MenuData('快速报价', Images.MENU_BUDGET, 'price', 120, false, null, budget);
    assign(menu, { file, print, quick, data: [file, print, quick] });

    // Models of the window library, and plans of another server, stay where they are.
    if (!modeling.modelingID && (runMode !== RunMode.ERP || project.planType !== RunMode.CVN)) return;
    file.enabled = print.enabled = false;
    this.views.menu?.updateState();
  }
}
