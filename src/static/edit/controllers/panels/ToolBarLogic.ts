import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { SchemeType } from '@edit/codes/SchemeType';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { FrameDelCommand } from '@edit/edits/frames/FrameDelCommand';
import { LeafDelCommand } from '@edit/edits/leaves/LeafDelCommand';
import { StickDelCommand } from '@edit/edits/mullions/StickDelCommand';
import { EmptySchemeAllDelCommand } from '@edit/edits/plan/EmptySchemeAllDelCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { EventBus } from '@edit/framework/messages/EventBus';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { LoadingDisplayCommand } from '@edit/framework/session/LoadingDisplayCommand';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { LimitCheckUtil } from '@edit/quotation/check/LimitCheckUtil';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { ProjectCheckSchemesOutdated } from '@edit/quotation/outdated/ProjectCheckSchemesOutdated';
import { isLacking } from '@edit/server/lacking';
import { LostDesignsLoadCommand } from '@edit/server/plans/LostDesignsLoadCommand';
import { ProjectPreValidateCommand } from '@edit/server/quotation/ProjectPreValidateCommand';
import { runLoads } from '@edit/server/runLoads';

/** The parts whose design the catalog no longer has or offers. */
export interface SchemeReport {
  /** There are none. */
  exist: boolean;
  frames: PartFrameData[];
  sticks: PartStickData[];
  leafs: PartLeafData[];
}

/** What the validation does about openings that nothing fills, as the store wants it. */
const FILLING = { ASK: 1, FILL: 2, LEAVE: 3 };

/** The toolbar's actions. */
export class ToolBarLogic extends DWLogic {
  private readonly state = new Refresh(RefreshStage.PANELS, () => this.views.toolBar?.updateState());

  /** Updates the toolbar and, after a change outside of commands, everything else that follows the plan. */
  updateState(): void {
    this.state.ask();
    if (!Refresh.inCommand) EventBus.emit('updateBtn');
  }

  /** The page follows the mode that the editor is in. */
  switchMode(mode: DWConfig['editMode']): void {
    const go = (): void => {
      this.logics.design.switchMode(mode);
      this.updateState();
      this.views.menu?.updateState();
      EventBus.emit('mode', mode);
    };
    if (mode === 'preview') this.views.whenThere('desinger3D', go);
    else go();
  }

  /** Undoes a step. If the plan was validated, its marks are removed, since they are about the present state. */
  undo(): void {
    if (!this.plan?.needValidate) this.logics.edge.clearTips();
    this.presenter.undo();
  }

  redo(): void {
    this.presenter.redo();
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

  /** @param button tells where the text button is on the page */
  text(button: () => RectangleLike): void {
    this.logics.text.designText(true, button);
    CVPrompt.show('请点击要写备注的位置'); // nothing on the screen would say so, and a finger has no cursor
  }

  pocket(): void {
    this.logics.pocket.init();
    this.logics.pocket.displayView(true);
  }

  // --- cuts through the design ---

  hcut(): void {
    this.cut('h');
  }

  vcut(): void {
    this.cut('v');
  }

  private cut(direction: 'h' | 'v'): void {
    if (!this.plan?.needValidate) return this.logics.cross.cross(direction);
    const check = new ProjectValidateCommand(this.plan);
    check.addEventListener(CommandEvent.COMMAND_END, () => this.logics.cross.cross(direction));
    this.execute(check);
  }

  // --- validation ---

  /** Validates the plan. If it has passed already, shows what was found. */
  validate(): void {
    const { plan } = this;
    if (!plan) return;
    // A failed plan is checked again, as it may pass with the designs of today.
    if (!plan.needValidate && plan.passValidate !== ValidateStateConsts.FAILED) return void this.showFindings(plan);
    const { boli_auto: filling } = this.config.setting;
    if (!plan.areaEmpty || filling === FILLING.LEAVE) return this.validateInternal();
    if (filling === FILLING.FILL) return this.addleafbrights();
    if (filling !== FILLING.ASK) return;
    const buttons = [
      { label: '填充固定扇', callback: this.forPlan(() => this.addleafbrights()) },
      { label: '是', callback: this.forPlan(() => this.validateInternal()) },
      { label: '否', callback: null },
    ];
    CVAlert.show('安全警告', '有分隔未填充扇，请确定设计方案，是否继续？', null, ...buttons);
  }

  private async showFindings(plan: ProjectData): Promise<void> {
    const { logics } = this;
    if (logics.notice.unfold() || plan.passValidate === ValidateStateConsts.PASSED) return;
    const load = new ProjectPreValidateCommand(plan, true);
    await runLoads([load]);
    if (!load.success || plan !== this.plan || plan.needValidate) return;
    for (const finding of LimitCheckUtil.findReasons(plan)) logics.notice.tip(finding);
  }

  /** Fills what is still open with the product's fixed light first. */
  addleafbrights(): void {
    this.logics.navigator.whenOffered(() => {
      if (this.config.product.data?.brights.length) this.logics.leaf.addbright();
      else CVPrompt.show('当前产品没有固定亮');
      this.validateInternal();
    });
  }

  validateInternal(): void {
    if (!this.hasNullScheme()) this.runValidation();
  }

  /** With the designs of today's catalog. */
  private runValidation(): void {
    const { plan } = this;
    if (!plan) return;
    const designs = new LostDesignsLoadCommand(plan);
    if (designs.available)
      for (const step of [
        new LoadingDisplayCommand(true, '加载产品数据...'),
        designs,
        new LoadingDisplayCommand(false),
      ])
        this.execute(step);
    this.execute(new ProjectCheckSchemesOutdated(true));
    this.execute(new ProjectValidateCommand(plan));
  }

  /** Whether there are parts without a design; the user is asked whether to delete them. */
  hasNullScheme(): boolean {
    const report = this.checkSchemeExist();
    if (report.exist) return false;
    const buttons = [
      { label: '是', callback: this.forPlan(() => this.deleteNoExistScheme(report)) },
      { label: '否', callback: null },
    ];
    CVAlert.show('提示', '方案已删除或下线，继续会删除相关的框梃扇，是否继续？', null, ...buttons);
    return true;
  }

  checkSchemeExist(): SchemeReport {
    const parts = this.plan?.parts.toArray() ?? [];
    const isComplete = !this.plan || !isLacking(this.plan);
    const isGone =
      (type: string) =>
      ({ schemeID }: { schemeID: string }): boolean => {
        const scheme = SchemeUtil.retrieveData(schemeID, type);
        return scheme ? !scheme.ispublish : isComplete;
      };
    const frames = parts.filter((part) => isPart(part, PartCode.FRAME)).filter(isGone(SchemeType.FRAME));
    const sticks = parts.filter((part) => isPart(part, PartCode.STICK)).filter(isGone(SchemeType.STICK));
    const leafs = parts.filter((part) => isPart(part, PartCode.LEAF)).filter(isGone(SchemeType.LEAF));
    return { exist: !frames.length && !sticks.length && !leafs.length, frames, sticks, leafs };
  }

  /** Deletes them in one step, and validates what is left. */
  deleteNoExistScheme(report: SchemeReport): void {
    this.deleteParts(report);
    this.runValidation();
  }

  /** In one step. */
  deleteParts(report: SchemeReport): void {
    const { frames, leafs, sticks } = report;
    // A frame takes with it what it holds.
    const stays = ({ frame }: PartLeafData | PartStickData): boolean => !frame || !frames.includes(frame);
    const deletions = [
      ...leafs
        .filter(stays)
        .map((leaf) => new LeafDelCommand(leaf))
        .reverse(),
      ...sticks
        .filter(stays)
        .map((stick) => new StickDelCommand(stick))
        .reverse(),
      ...frames.map((frame) => new FrameDelCommand(frame)).reverse(),
    ];
    this.execute(new EmptySchemeAllDelCommand(deletions));
  }
}
