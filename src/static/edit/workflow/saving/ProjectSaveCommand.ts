import { OperationUtil } from '@edit/document/plan/OperationUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { RunMode } from '@edit/framework/session/RunMode';
import { painted } from '@edit/framework/utils/painted';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { KeptCutsUtil } from '@edit/quotation/budget/KeptCutsUtil';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import { codeOf, errorOf, type Reply } from '@edit/server/http/Reply';
import type { Fields } from '@edit/server/http/request';
import { runLoads } from '@edit/server/runLoads';
import { LocalPlanUtil } from '../kept/LocalPlanUtil';
import { placingFor } from '../orders/OrderFollowPlanCommand';
import { AfterSave } from './AfterSave';
import { joinOthers } from './joinOthers';
import { bringPhotos, takePictures } from './pictures';
import { planFields } from './planFields';
import { sheetToStore } from './sheetToStore';
import { storeWhole } from './storeWhole';

/** In seconds: plans carry their pictures. */
const PATIENCE = { store: 90, platform: 30 };

export interface SaveOptions {
  /** Stores a copy and opens it. */
  readonly saveAs?: boolean;
  /** With `saveAs`: the user goes on to order the copy, which isn't opened anew. */
  readonly isOrdered?: boolean;
  /** Shows what happens. */
  readonly tip?: boolean;
  /** Each frame becomes a line of the open order. */
  readonly split?: boolean;
  /** Opens a new plan again from its folder. */
  readonly openFolder?: boolean;
  /** This device keeps the plan when the server doesn't take it, without asking the user. */
  readonly orKeep?: boolean;
}

/** Which plan of the server's a call is about; empty for a new one. */
const idIn = ({ editid, planid }: Fields): string => String(editid ?? planid ?? '');

const USUAL = { saveAs: false, tip: true, split: false, openFolder: false };

/**
 * Stores a plan on the server that the session works with, and tells its order. `saveSuccess` of the plan then says
 * whether that went well.
 */
export class ProjectSaveCommand extends LoadDataCommand {
  readonly options: typeof USUAL & SaveOptions;
  /** The server makes a new plan of it. */
  private adding = false;
  /** An earlier save got no answer. If it has arrived, this one gets its answer. */
  private isRepeat = false;
  /** As the server gets them. */
  private fields: Fields = {};
  /** What had been changed when the plan was written: later changes stay unsaved. */
  private edits = 0;

  constructor(
    readonly project: ProjectData,
    options: SaveOptions = {},
  ) {
    super({ revokable: false });
    this.options = { ...USUAL, ...options };
  }

  override processExecute(): Promise<void> {
    const { logics, options, project } = this;
    project.saveSuccess = false;
    LocalPlanUtil.leaveOther(project);
    const hasHosts = options.saveAs && project.hasHostIDs;
    const store = (): Promise<void> => (hasHosts ? storeWhole(project, () => this.store()) : this.store());
    return logics.project.leaving.followSave(options.saveAs ? LocalPlanUtil.storeCopy(project, store) : store());
  }

  private async store(): Promise<void> {
    const { logics, project } = this;
    const { tip } = this.options;
    // Without a host the line of its order would be about all frames of the plan.
    if (project.hasHostIDs && !project.hostIDs.length && project.modules.length) {
      return void CVPrompt.show('当前子订单的框已被删除，请添加新框后再保存！');
    }
    // The user has been told which answers are missing.
    if (logics.property.checkOrderOptions(project).length) return void CVPrompt.show('已取消保存！');
    const release = tip ? logics.design.holdLoading('方案保存中，请稍后...', HttpUtils.stopWaiting) : null;
    try {
      if (tip) await painted(); // checks and pictures take their time
      if (!this.options.saveAs) void logics.project.work.keepUnsaved(); // the page may crash before the server answers
      await this.checkAndSend();
    } finally {
      release?.();
    }
  }

  private async checkAndSend(): Promise<void> {
    const { options, project } = this;
    if (project.needValidate) await runLoads([new ProjectValidateCommand(project, options.tip)]);
    const price = await sheetToStore(project, options.tip);
    if (price !== undefined) return this.send(price);
  }

  private async send(price: JsonMap | null): Promise<void> {
    const { config, logics, project } = this;
    project.label ||= ProjectUtil.createName();
    project.version = config.version.version;
    if (project.recRemark) OperationUtil.record(`子订单备注：${project.recRemark}`, project);
    if (!project.needCalculate) project.cuts = KeptCutsUtil.of(project);
    this.edits = logics.project.work.beginSave();
    const pictures = await takePictures(project);
    if (!(await bringPhotos(project))) return this.processFault();
    this.fields = planFields(project, config, pictures, price, this.options.saveAs);
    this.adding = !idIn(this.fields);
    await this.untilEnd(() => this.post());
  }

  /** Prepares the next save after a repeat was answered: the server may lack what was drawn since the first. */
  private goOnWith(id: string): void {
    const { adding, config, options, project } = this;
    if (adding && !options.saveAs) {
      this.adopt(id);
      if (!config.order.placable) project.placing = placingFor(options.split);
    }
    this.fields = { ...this.fields, [config.runMode === RunMode.ERP ? 'editid' : 'planid']: id };
  }

  private post(): void {
    const { config, fields, project } = this;
    const isStore = config.runMode === RunMode.ERP;
    const address = isStore
      ? `${config.erpHost}api/userplan/makerun`
      : `${config.cvnHost}mapi/index.php?app=userplan&fnn=create`;
    const isUpdate = idIn(fields) !== '';
    this.isRepeat = project.unanswered.own !== '';
    const request_id = project.unanswered.own || UUIDUtil.createUID();
    this.expect(request_id);
    const wish = { ...fields, request_id, ...(isUpdate && project.edit_time && { base_time: project.edit_time }) };
    this.processChange(address, wish, { timeoutSec: isStore ? PATIENCE.store : PATIENCE.platform });
    LocalPlanUtil.update(project);
  }

  /** @param own id of the save that waits for an answer; empty for none */
  private expect(own: string): void {
    this.project.unanswered = { ...this.project.unanswered, own };
  }

  // --- what the server has answered ---

  /** The plan's id; a new plan has none before. */
  private idOf({ datas }: Reply): string {
    const { adding, config, project } = this;
    const id = config.runMode === RunMode.ERP ? adding && datas : parseMap(datas)?.planid;
    return String(id || (adding ? '' : project.id));
  }

  protected override isWhole(reply: Reply): boolean {
    return this.idOf(reply) !== '';
  }

  override processResult(reply: Reply): void | Promise<void> {
    const id = this.idOf(reply);
    if (!id) {
      CVPrompt.show('方案保存失败！');
      return this.commandEnd();
    }
    this.expect('');
    this.project.edit_time = String(reply.edit_time ?? '');
    // A repeat may get the first answer: what was drawn since is sent once more.
    if (!this.isRepeat) return this.finish(reply, id);
    this.goOnWith(id);
    this.post();
  }

  private finish(reply: Reply, id: string): Promise<void> {
    const { adding, edits, options, project } = this;
    const sourcetype = parseMap(reply.datas)?.sourcetype;
    if (adding) this.adopt(id);
    if (sourcetype) project.sourcetype = String(sourcetype);
    return new AfterSave(project, options, adding, edits).run(reply);
  }

  /** Takes the id of the plan that the server has made. */
  private adopt(id: string): void {
    const { config, project } = this;
    project.id = id;
    project.clerkID = ''; // the user's own
    if (this.plan === project) config.project.groupID = ''; // the next one may be for anybody
    if (config.runMode === RunMode.ERP) config.project.planType = RunMode.ERP;
    else {
      project.yun3d_id = '';
      config.yun.isMine = true;
    }
  }

  // --- why it wasn't stored ---

  /** Somebody else may have stored the plan, or placed its order, since it was opened. */
  override processError(reply: Reply): void | Promise<void> {
    this.expect('');
    if (this.options.orKeep) return; // the next save is refused in the same way
    const { logics, project } = this;
    const { edit_time } = parseMap(reply.datas) ?? {};
    if (!idIn(this.fields)) return super.processError(reply);
    LocalPlanUtil.refuse(project);
    if (edit_time) return this.join(errorOf(reply));
    const copy = { label: '另存', callback: () => logics.project.saveAs() };
    CVAlert.show('方案没有保存', errorOf(reply), null, copy, { label: '取消', callback: null });
  }

  private async join(reason: string): Promise<void> {
    const { options, project } = this;
    const isMeant = await joinOthers(project, reason);
    if (isMeant === null) this.processFault();
    else if (isMeant) await runLoads([new ProjectSaveCommand(project, options)]);
  }

  /** The message doesn't show what was sent: it is a whole plan. */
  override processFault(): void {
    this.offerToKeep('301：', '不能连接服务器，请检查网络是否连通！');
  }

  override processEmpty(): void {
    this.offerToKeep('302:', '服务器没有返回数据，请检查网络是否连通！');
  }

  /** Some networks answer in place of the server until one has signed in to them. */
  override processParse(): void {
    this.offerToKeep('303：', '解析数据出错！请检查当前网络是否需要登录！');
  }

  override processDefault(reply: Reply = {}): void {
    this.offerToKeep(codeOf(reply) || '提示', errorOf(reply) || '服务器返回异常，请稍后重试！');
  }

  private offerToKeep(title: string, reason: string): void {
    if (this.options.orKeep) return;
    const { config, logics, project } = this;
    // A copy of a line isn't kept: it would belong to the line that was to be copied.
    if (!project.id && config.order.recID) return void CVAlert.show(title, `子订单没有复制成功！${reason}`);
    const keep = this.plan === project ? logics.project.keeping.wayToKeep(this.options.saveAs) : null;
    const buttons = keep
      ? [
          { label: '保存到本地', callback: keep },
          { label: '取消', callback: null },
        ]
      : [];
    CVAlert.show(title, `方案没有保存成功！${reason}`, null, ...buttons);
  }
}
