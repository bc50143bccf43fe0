import { DWLogic } from '@edit/framework/commands/DWLogic';
import { KeyboardManager } from '@edit/framework/core/KeyboardManager';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { CanvasMode } from '@edit/views/pointer/CanvasMode';

/** What can be added by the number that it has in the catalog. */
export type ResourceKind = 'frame' | 'stick' | 'active' | 'bright' | 'corner' | 'wall';

/** What the editor does at the press of a key. */
export class ShortKeyLogic extends DWLogic {
  private state: ResourceKind | '' = '';
  /** Digits of a catalog number, and those typed so far. */
  maxNums = 0;
  curNums: string[] = [];
  /** Whether digits are waited for. */
  listening = false;

  /** Not while the 3D view, a panel with fields or a question has the keyboard, or when the user has switched them off. */
  get enabled(): boolean {
    const { editMode, shortKeyEnabled } = this.config;
    return shortKeyEnabled && editMode === 'editor' && KeyboardManager.enable;
  }

  /** @returns whether the key means something */
  press({ altKey, ctrlKey, key, metaKey, shiftKey }: KeyboardEvent): boolean {
    if (!(ctrlKey || metaKey) || altKey || !this.enabled) return false;
    const actions: Readonly<Record<string, () => void>> = {
      z: () => (shiftKey ? this.redo() : this.undo()),
      y: () => this.redo(),
      s: () => this.projectSave(),
    };
    const action = actions[key.toLowerCase()];
    const { tool } = this;
    if (!tool) action?.();
    else if (action === actions.z && !shiftKey) tool.stepBack();
    return action !== undefined;
  }

  /** The tool that is drawing: undo then takes back its last point. */
  private get tool() {
    const { frameFree, stickFree } = this.logics;
    return [frameFree, stickFree].find(({ drawing }) => drawing);
  }

  /** What the phone's back key does on the canvas. @returns false when no tool waits there */
  back(): boolean {
    if (this.tool?.stepBack()) return true;
    const { isRunning } = CanvasMode;
    CanvasMode.stop();
    return isRunning;
  }

  undo(): void {
    if (this.enabled) this.logics.toolBar.undo();
  }

  redo(): void {
    if (this.enabled) this.logics.toolBar.redo();
  }

  projectSave(): void {
    if (!this.enabled) return;
    const { logics, views } = this;
    if (views.rail?.isOpen()) logics.rail.displayView(false); // puts the sashes back, as 保存 of the panel does
    logics.project.save();
  }

  projectCreate(): void {
    if (this.enabled) this.logics.project.newPlan();
  }

  projectValidate(): void {
    if (this.enabled) this.logics.toolBar.validate();
  }

  orderPlace(): void {
    if (this.enabled) this.logics.order.placeOrder();
  }

  orderBind(): void {
    if (this.enabled) this.logics.menu.manageOrder('bind');
  }

  // --- adding by number ---

  /** The designs that a number stands for. */
  getProvider(): readonly object[] | null {
    const { bom, product } = this.config;
    if (!product.data) return null;
    const { actives, brights, frames, sticks } = product.data;
    const { corners } = bom.data ?? {};
    const lists: Readonly<Record<string, readonly object[] | null | undefined>> = {
      frame: frames,
      stick: sticks,
      active: actives,
      bright: brights,
      corner: corners,
    };
    return lists[this.state] ?? null;
  }

  /** The tab of the catalog that has the designs. */
  getIndex(): number {
    return { active: 1, corner: 2 }[this.state as string] ?? 0;
  }

  listenPlay(): void {
    this.listening = true;
  }

  listenStop(): void {
    this.listening = false;
  }

  /** Starts adding from the catalog with the keyboard: the user types the number of a design. */
  addResource(kind: ResourceKind): void {
    if (!this.enabled) return;
    const { frameFree, navigator, stick, stickFree } = this.logics;
    frameFree.drawFreeEnd();
    stickFree.drawStickEnd();
    stick.addCancel();
    this.state = kind;
    navigator.switchTab(this.getIndex());
    this.maxNums = kind === 'wall' ? 1 : String(this.getProvider()?.length ?? 0).length;
    this.curNums = [];
    this.listenPlay();
    CVPrompt.show('请输入组件编号,鼠标点击设计界面添加部件');
  }

  // Digits reach no design yet.
  initialize(): void {}
  num_keyDownHandler(_event: KeyboardEvent): void {}
  addScheme(): void {}
}
