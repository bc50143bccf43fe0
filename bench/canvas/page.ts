import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import { PartCode } from '@edit/codes/PartCode';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { registerViews } from '@edit/shell/registerViews';
import type { Press } from '@edit/views/pointer/Drag';
import { DWStage2D } from '@edit/views/sketch/DWStage2D';
import { PlainCopy } from '@tests/fixtures/pictures/PlainCopy';
import { openPlan } from '@tests/fixtures/plans';
import { startEditor } from '@tests/fixtures/startEditor';

declare global {
  interface Window {
    canvasBench: typeof canvasBench;
    gc?(): void;
  }
  interface Performance {
    readonly memory: { readonly usedJSHeapSize: number };
  }
}

let stage: DWStage2D;

/** Measures until the graphics card has its orders, in ms. What it then paints isn't included. */
function time(work: () => void): number {
  const start = performance.now();
  work();
  stage.app.renderer.render({ container: stage.app.stage });
  return performance.now() - start;
}

const median = (values: number[]): number => values.sort((a, b) => a - b)[values.length >> 1]!;

const GESTURES = {
  size: (press: Press) => ReferLogics.instance.frameDrager.dragSides(press, ['right', 'bottom']),
  move: (press: Press) => ReferLogics.instance.frameDrager.topLeftDownHandler(press),
  mullion: (press: Press) => {
    const bar = DWConfig.instance.project.data!.partsOf(PartCode.SECTION_STICK).at(-1)!;
    ReferLogics.instance.sketch.partDrag(bar.view!, press);
  },
  view: (press: Press) => {
    ReferLogics.instance.select.disselect();
    stage.scaler.takePointer(press);
  },
  /** Prepares to draw a new mullion: nothing is pressed yet. */
  aim: () => ReferLogics.instance.stick.addStick(DWConfig.instance.project.data!.frames[0]!.product!.sticks![0]!),
};

/** Functions that the bench calls in the page, where the editor shows a plan. Times are medians, in ms. */
const canvasBench = {
  async open(file: JsonMap): Promise<void> {
    if (stage) ReferLogics.instance.ruler.clear(); // they are remembered beyond the canvas
    stage?.destroy();
    DWPresenter.instance.clear();
    document.body.innerHTML = '<canvas id="canvas"></canvas>';
    stage = new DWStage2D(document.querySelector('canvas')!);
    await stage.ready;
    // A real graphics card draws by itself; here the processor would, and count as script.
    const { gl } = stage.app.renderer as unknown as { gl: WebGL2RenderingContext };
    Object.assign(gl, { drawElements() {}, drawElementsInstanced() {}, drawArrays() {} });
    const plan = openPlan(file);
    const { PartUtil } = await import('@edit/document/parts/PartUtil');
    for (const part of plan.parts.toArray()) PartUtil.createView(part, false);
    // Texts are placed around all that is drawn.
    const { project, text } = ReferLogics.instance;
    PartTextUtil.add(...plan.partsOf(PartCode.GLASS).map((glass) => PartTextUtil.createGlass(glass)));
    text.updatePos();
    project.updateDesign();
    stage.scaler.scaleTo(stage.scaler.minScale);
    const { left, top } = plan.frames.at(-1)!.bounds!; // so that the edited frame is in sight
    stage.scaler.centerTo(left, top);
    await new Promise((resolve) => setTimeout(resolve, 300));
    time(() => {});
  },

  /** Gives one frame another width, and another one its old width again. */
  edit(times: number): number {
    const costs: number[] = [];
    for (let i = 0; i < times; i++) {
      const frame = DWConfig.instance.project.data!.frames.at(-1)!;
      const command = new VertexChangeCommand(frame, 'x', i % 2 ? 1500 : 1510);
      costs.push(time(() => DWPresenter.instance.execute(command)));
      if (command.failed) throw command.failure;
    }
    return median(costs);
  },

  undo(times: number): number {
    const costs: number[] = [];
    for (let i = 0; i < times; i++) costs.push(time(() => DWPresenter.instance[i % 2 ? 'redo' : 'undo']()));
    return median(costs);
  },

  /** What it costs to select one frame after another. */
  select(times: number): number[] {
    const { frames } = DWConfig.instance.project.data!;
    return Array.from({ length: times }, (_, i) =>
      time(() => ReferLogics.instance.select.select(false, frames.at(-1 - (i % frames.length)))),
    );
  },

  /** What each display frame costs while a tool follows the pointer. */
  drag(gesture: keyof typeof GESTURES, times: number): number[] {
    const frame = DWConfig.instance.project.data!.frames.at(-1)!;
    ReferLogics.instance.select.select(false, frame);
    time(() => {}); // its handles are seen before one is pressed
    const { x, y } = stage.sketch.toGlobal({ x: frame.bounds!.right, y: frame.bounds!.bottom });
    const at = (type: string, clientX: number, clientY: number): PointerEvent => {
      const pointer = { pointerId: 1, pointerType: 'mouse', isPrimary: true, buttons: gesture === 'aim' ? 0 : 1 };
      return new PointerEvent(type, { ...pointer, clientX, clientY, bubbles: true });
    };
    const send = (...event: Parameters<typeof at>): boolean => stage.app.canvas.dispatchEvent(at(...event));
    send('pointermove', x, y);
    GESTURES[gesture](Object.assign(at('pointerdown', x, y), { global: { x, y } }));
    const costs: number[] = [];
    for (let i = 0; i < times; i++)
      costs.push(time(() => send('pointermove', x - 40 * Math.sin(i / 20) - 20, y - 40 * Math.cos(i / 30) - 20)));
    window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
    send('pointerup', x, y);
    ReferLogics.instance.select.disselect();
    return costs;
  },

  /** Adds frames and removes them, with all that is drawn of them. */
  churn(times: number): void {
    const { instance: presenter } = DWPresenter;
    const last = DWConfig.instance.project.data!.frames.at(-1)!;
    const side = [0, 1, 2, 3].find((each) => !DockUtil.getNeighbour(last, each))!;
    const [scheme] = last.product!.frames!;
    for (let i = 0; i < times; i++) {
      time(() => presenter.execute(new FrameAddCommand(scheme!, last, side)));
      time(() => presenter.undo());
    }
  },

  /**
   * Draws all that is shown, and the same shapes as plain objects of the renderer, in turn: whatever else the machine
   * does slows both down alike.
   */
  redraw(times: number): { ours: number; plain: number; ratio: number; renderer: number } {
    const { edge, project } = ReferLogics.instance;
    const copy = new PlainCopy(stage.app.stage);
    const rounds = Array.from({ length: times }, (_, i) => {
      for (const vertex of DWConfig.instance.project.data!.vertexes.toArray()) vertex.x += i % 2 ? 1 : -1;
      edge.updateArcsCenter();
      let drawn = 0;
      const start = performance.now();
      const ours = time(() => {
        project.updateDesign();
        drawn = performance.now();
      });
      const renderer = ours - (drawn - start);
      const again = performance.now();
      copy.redraw();
      stage.app.renderer.render({ container: copy.root });
      const plain = performance.now() - again;
      return { ours, plain, ratio: ours / plain, renderer };
    });
    const of = (key: 'ours' | 'plain' | 'ratio' | 'renderer'): number => median(rounds.map((round) => round[key]));
    return { ours: of('ours'), plain: of('plain'), ratio: of('ratio'), renderer: of('renderer') };
  },

  /** Places all texts anew, as when the zoom or the design comes to rest. */
  rest(times: number): number {
    return median(Array.from({ length: times }, () => time(() => stage.sketch.updateTexts())));
  },

  /** MB in use, after the renderer has let go of what wasn't shown for a while. */
  memory(): number {
    const { gc } = stage.app.renderer;
    const { maxUnusedTime } = gc;
    gc.maxUnusedTime = 0;
    gc.run();
    gc.maxUnusedTime = maxUnusedTime;
    time(() => {});
    window.gc?.();
    return performance.memory.usedJSHeapSize / 2 ** 20;
  },
};

startEditor();
registerViews();
window.canvasBench = canvasBench;
