import { ProjectInfoUtil } from '@edit/calculation/info/ProjectInfoUtil';
import { DesignLogic } from '@edit/controllers/panels/DesignLogic';
import { OperationUtil } from '@edit/document/plan/OperationUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { RunMode } from '@edit/framework/session/RunMode';
import { PriceData } from '@edit/quotation/PriceData';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';
import { runLoads } from '@edit/server/loaders/runLoads';
import { OrderAddGoodsCommand } from '../orders/OrderAddGoodsCommand';
import { OrderUpdateCommand } from '../orders/OrderUpdateCommand';
import { OrderUpdateGoodsCommand } from '../orders/OrderUpdateGoodsCommand';
import { ProjectCloseCommand } from '../ProjectCloseCommand';
import { ProjectOpenCommand } from '../ProjectOpenCommand';
import { planFields } from './planFields';

/** In seconds: plans carry their pictures. */
const PATIENCE = { store: 90, platform: 30 };
/** State of an order that is being made, by the server that keeps it. */
const NEW_ORDER = { store: 10, platform: 1 };

/**
 * Stores a plan on the server that the session works with, and tells its order. `saveSuccess` of the plan then says
 * whether that went well.
 */
export class ProjectSaveCommand extends LoadDataCommand {
  /** The server makes a new plan of it. */
  private adding = false;
  /** What had been changed when the plan was written: later changes stay unsaved. */
  private edits = 0;
  /** Lets `processExecute` go on once the server's answer was worked with. */
  private settle: () => void = () => {};

  /**
   * @param saveAs stores a copy and opens it
   * @param tip shows what happens
   * @param split each frame becomes a line of the open order
   * @param openFolder opens a new plan again from its folder
   */
  constructor(
    readonly project: ProjectData,
    private readonly saveAs = false,
    private readonly tip = true,
    private readonly split = false,
    private readonly openFolder = false,
  ) {
    super(false);
  }

  override async processExecute(): Promise<void> {
    const { logics, project, tip } = this;
    project.saveSuccess = false;
    // The user reads which of them are missing.
    if (logics.property.checkOrderOptions(project).length) return this.giveUp();
    const { createValidation } = DesignLogic;
    if (project.needValidate && createValidation) await runLoads([createValidation(project, tip)]);
    const price = this.priceSheet();
    if (price === undefined) {
      CVAlert.show('提示：', '报价数据未生成，请重新数据验证！');
      return;
    }
    if (tip) logics.design.displayLoading(true, '方案保存中，请稍后...');
    try {
      await this.send(price);
    } finally {
      if (tip) logics.design.displayLoading(false);
    }
  }

  /** Null for a plan that wasn't checked; undefined when one that was has no sheet. */
  private priceSheet(): JsonMap | null | undefined {
    const { project } = this;
    if (!project.passValidate) return null;
    const sheet = this.config.dealer.data?.storeID ? (project.price as PriceData | null) : new PriceData({});
    if (!sheet) return undefined;
    sheet.project = project;
    return sheet.toJSONObject();
  }

  private async send(price: JsonMap | null): Promise<void> {
    const { config, logics, project, saveAs } = this;
    project.label ||= ProjectUtil.createName();
    project.version = config.version.version;
    if (project.recRemark) OperationUtil.record(`子订单备注：${project.recRemark}`, project);
    this.edits = logics.project.edits;
    const pictures = this.takePictures();
    const fields = saveAs ? this.asCopy(() => this.fieldsOf(pictures, price)) : this.fieldsOf(pictures, price);
    this.adding = !(fields.editid ?? fields.planid);
    await new Promise<void>((resolve) => {
      this.settle = resolve;
      if (config.runMode === RunMode.ERP) {
        this.processLoad(`${config.erpHost}api/userplan/makerun`, fields, 'post', PATIENCE.store);
      } else {
        const address = `${config.cvnHost}mapi/index.php?app=userplan&fnn=create`;
        this.processLoad(address, fields, 'post', PATIENCE.platform);
      }
    });
  }

  private fieldsOf(pictures: Parameters<typeof planFields>[2], price: JsonMap | null) {
    return planFields(this.project, this.config, pictures, price, this.saveAs);
  }

  /** A copy is about the whole plan: it has no hosts, and shows every frame. */
  private asCopy<T>(write: () => T): T {
    const { project } = this;
    const { hasHostIDs, hostIDs } = project;
    Object.assign(project, { hasHostIDs: false, hostIDs: [] });
    try {
      return write();
    } finally {
      Object.assign(project, { hasHostIDs, hostIDs });
    }
  }

  private takePictures(): Parameters<typeof planFields>[2] {
    const { logics, project } = this;
    logics.sketch.updateThumb(project, true);
    logics.planform.update();
    const planform = logics.planform.screenshot(true);
    const casing = project.mainFrame?.bordure ? logics.pocket.screenshot() : null;
    return { thumb: (project.thumbData as string | null) || null, planform, casing };
  }

  // --- what the server has answered ---

  override async processResult({ datas }: Reply): Promise<void> {
    const { config, project } = this;
    ProjectInfoUtil.retrieveinfo(project);
    const isStore = config.runMode === RunMode.ERP;
    if (isStore) {
      if (this.adding) project.id = String(datas ?? '');
    } else {
      const { planid, sourcetype } = parseMap(datas) ?? {};
      if (planid) project.id = String(planid);
      if (sourcetype) project.sourcetype = String(sourcetype);
    }
    if (!project.id) return void CVPrompt.show('方案保存失败！');
    if (this.adding) await this.finishNew(isStore);
    else {
      if (!config.order.placable) await runLoads([new OrderUpdateCommand(), new OrderUpdateGoodsCommand()], 1);
      this.exit();
    }
    config.project.printable = true;
  }

  private async finishNew(isStore: boolean): Promise<void> {
    const { config, logics, presenter, project, saveAs } = this;
    if (isStore) config.project.planType = RunMode.ERP;
    else {
      project.yun3d_id = '';
      config.yun.isMine = true;
    }
    if (this.openFolder || saveAs) {
      if (!this.openFolder) {
        logics.project.resetOrder(false);
        project.orderState = isStore ? NEW_ORDER.store : NEW_ORDER.platform;
      }
      this.exit();
      presenter.execute(new ProjectCloseCommand());
      presenter.execute(new ProjectOpenCommand(project.id, saveAs && !this.openFolder));
      return;
    }
    if (config.order.placable) return this.exit();
    const line = new OrderAddGoodsCommand(this.split);
    await runLoads([line]);
    if (line.added) return this.exit();
    // The plan is safe, but its order doesn't know of it.
    logics.orderMain.displayResult(false);
    this.exit(false);
    CVAlert.show('提示', '方案已保存，但没有加入订单，请重试！');
  }

  /** @param tip false when the user reads something else */
  private exit(tip = this.tip): void {
    const { logics, project } = this;
    if (tip) CVPrompt.show('方案保存成功！');
    // Somebody may have gone on drawing, or to another plan.
    if (this.plan === project && logics.project.edits === this.edits) logics.project.invalidateSave(false);
    project.saveSuccess = true;
  }

  override commandEnd(): void {
    this.settle();
    super.commandEnd();
  }

  private giveUp(): void {
    CVPrompt.show('已取消保存！');
  }
}
