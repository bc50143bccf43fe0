import { ProjectExportModelCommand } from '@edit/calculation/layout/ProjectExportModelCommand';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { QueueClearCommand } from '@edit/framework/commands/QueueClearCommand';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import type { Panel } from '@edit/framework/registries/panels/Panel';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { ProjectResultsCommand } from '@edit/quotation/ProjectResultsCommand';
import { ExitDWCommand } from '@edit/workflow/ExitDWCommand';

type EditMode = DWConfig['editMode'];

/** A layer of the canvas host for what a tool shows on top of everything. */
interface ActiveLayer {
  visible: boolean;
  readonly numElements: number;
  contains(element: object): boolean;
  addElement(element: object): void;
  removeElement(element: object): void;
}

/** The shell of the editor: panels, the loading view, the edit modes and the way out. */
export class DesignLogic extends DWLogic {
  /** Whether the editor may only be left after a successful save. */
  save = false;
  private prevMode: EditMode = 'modeling';
  private timeInt = 0;
  private callFunc: (() => void) | null = null;
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** Works of several steps that need the loading view from first to last. */
  private holders = 0;

  // --- panels ---

  /** The one way by which controllers open and close their panels. A page may lack some. */
  displayView(view: Panel | null | undefined, visible: boolean): void {
    view?.setVisible(visible);
  }

  /**
   * One time-out runs at a time: a further display replaces its action, and without an action it does nothing.
   * @param content none leaves the text as it is
   * @param callFunc runs when the view is still there after the seconds, such as the cancelling of what it waits for
   */
  displayLoading(
    visible: boolean,
    content: string | null = null,
    seconds = 0,
    callFunc: (() => void) | null = null,
  ): void {
    this.timeInt = seconds * 1000;
    this.callFunc = callFunc;
    if (visible) {
      if (content) this.changeLoadingContent(content);
    } else {
      clearTimeout(this.timer);
      this.timer = undefined;
    }
    if (!this.holders) this.displayView(this.views.loading, visible);
    if (callFunc)
      this.timer ??= setTimeout(() => {
        this.timer = undefined;
        this.callFunc?.();
      }, this.timeInt);
  }

  changeLoadingContent(text: string): void {
    if (!this.holders) this.views.loading?.setContent(text);
  }

  /**
   * Shows the loading view until the answer is called. Whatever the steps of the work show and hide on the way changes
   * neither the view nor its words.
   * @param giveUp for who doesn't want to wait any longer
   */
  holdLoading(content: string, giveUp: (() => void) | null = null): () => void {
    this.views.loading?.setContent(content, giveUp);
    this.displayView(this.views.loading, true);
    this.holders++;
    let holds = true;
    return () => {
      if (!holds) return;
      holds = false;
      this.holders--;
      this.displayLoading(false);
    };
  }

  /** Puts something onto the canvas host's top layer, or takes it off. */
  displayActive(element: object, visible: boolean): void {
    const layer = (this.config.main as { active?: ActiveLayer } | null)?.active;
    if (!layer) return;
    if (visible !== layer.contains(element)) {
      if (visible) layer.addElement(element);
      else layer.removeElement(element);
    }
    layer.visible = layer.numElements > 0;
  }

  // --- modes ---

  switchMode(mode: EditMode): void {
    const { config, logics, prevMode } = this;
    if (config.editMode !== mode) {
      logics.select.disselect();
      logics.shortcut.displayMenu(false);
      config.editMode = mode;
      this.prevMode = mode;
      if (prevMode === 'modeling' && mode !== 'modeling') this.displayModeling(false);
      if (prevMode === 'preview' && mode !== 'preview') this.displayPreview(false);
      if (mode === 'preview') this.displayPreview(true);
      if (mode === 'modeling') this.displayModeling(true);
    }
    if (mode !== 'editor') return;
    this.displayPreview(false);
    this.displayModeling(false);
  }

  /** Opens the plan in 3D, once what the model still lacks has been worked out, or closes it. */
  displayPreview(visible: boolean): void {
    const { desinger3D } = this.views;
    const { d3Preview } = this.logics;
    if (visible) {
      if (desinger3D) d3Preview.load().catch(() => {}); // a failure is told when the model is to be shown
      this.prepareModel(this.plan);
    } else d3Preview.exit();
    this.displayView(desinger3D, visible);
  }

  private prepareModel(plan: ProjectData | null): void {
    const results = plan && (plan.needValidate || plan.needCalculate) ? new ProjectResultsCommand(plan) : null;
    const step = results ?? (plan?.needModel ? new ProjectExportModelCommand(plan) : null);
    if (!step) return this.showModel();
    const show = (): void => {
      step.removeEventListener(CommandEvent.COMMAND_END, show);
      // By now another plan may be open, or the user be back at the drawing, where it says what is missing.
      if (results && !results.success) this.logics.toolBar.switchMode('editor');
      else if (this.config.editMode === 'preview') this.showModel();
    };
    step.addEventListener(CommandEvent.COMMAND_END, show);
    this.execute(step);
  }

  private showModel(): void {
    this.logics.d3Preview.preview(this.plan, 'high');
  }

  displayModeling(visible: boolean): void {
    const { modelingDetail } = this.logics;
    if (visible) modelingDetail.preview();
    else modelingDetail.exit();
  }

  // --- leaving ---

  /**
   * @param ask first, when the plan has unsaved changes
   * @param save only after a successful save
   */
  exit(ask = false, save = false): void {
    this.save = save;
    if (ask) this.logics.project.leave(() => this.exitInternal());
    else this.exitInternal();
  }

  exitModeling(ask = true): void {
    this.save = false;
    if (!ask) return this.exitInternal();
    const stay = { label: '取消', callback: null };
    CVAlert.show('提示', '是否退出编辑？', null, stay, { label: '确定', callback: () => this.exitInternal() });
  }

  exitInternal(): void {
    this.execute(new ExitDWCommand(this.save));
  }

  /** Forgets what could be undone and redone. */
  clearQueue(): void {
    this.execute(new QueueClearCommand());
  }
}
