import { childrenOf } from '@edit/codes/kinds';
import type { Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { PlanWatch } from '@edit/controllers/canvas/PlanWatch';
import type { Drawn } from '@edit/controllers/canvas/showViews';
import { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartSectionStickData } from '@edit/document/mullions/PartSectionStickData';
import type { FillRail } from '@edit/document/rails/FillRail';
import { RailRulerData } from '@edit/document/rulers/RailRulerData';
import type { RulerData } from '@edit/document/rulers/RulerData';
import { SectionBaselabelRulerChangeCommand } from '@edit/edits/parts/SectionBaselabelRulerChangeCommand';
import { RulerMoveCommand } from '@edit/edits/rulers/RulerMoveCommand';
import { RulerShotcutCommand } from '@edit/edits/rulers/RulerShotcutCommand';
import { ArcRulerMoveCommand } from '@edit/edits/texts/ArcRulerMoveCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { Drag, type Press } from '@edit/views/pointer/Drag';
import { RulerUpdateCommand } from '@edit/views/rulers/RulerUpdateCommand';
import {
  type ArcView,
  type EdgeView,
  type HoleView,
  type OutlineView,
  SizeInput,
  type SizeView,
  type WallRulerView,
} from './SizeInput';

/** Stands for the hardware of every frame. */
const ALL_METALS: unique symbol = Symbol('metals');
/** Stands for the rulers of all that has changed. */
const CHANGES: unique symbol = Symbol('changes');
/** Kinds of rulers, see `RulerData.rulerType`. */
const RULER_STICKS = 4;
const RULER_LEAVES = 8;

type Target = RulerData | PartFrameData | typeof ALL_METALS | typeof CHANGES;

/** A dimension line on the canvas. */
interface GuidedView {
  x: number;
  y: number;
  drawGuides(start?: PointLike | null, end?: PointLike | null): void;
}

/** Dimension lines and typing into them. */
export class RulerLogic extends DWLogic {
  /** Holds rebuilds back while many parts are added one by one. */
  willDelay = false;
  private readonly typing = new SizeInput();
  private readonly watch = new PlanWatch();
  private readonly drawing = new Refresh<Target>(RefreshStage.RULERS, (targets) => this.draw(targets));

  /** Lets the rulers follow the plan. */
  updateRulers(): void {
    // Whatever a command writes is known; others may have changed what no record tells.
    if (Refresh.inCommand) this.drawing.ask(CHANGES);
    else this.drawing.ask();
  }

  /** Draws a ruler again, with those that measure the same part. */
  updateSingleRuler(ruler: RulerData): void {
    this.drawing.ask(ruler);
  }

  /** Draws a ruler anew where its record says, whatever shows it. */
  showRuler(ruler: RulerData): void {
    if (ruler instanceof RailRulerData) this.logics.sketch.updateParts(ruler.host as Drawn);
    else this.updateSingleRuler(ruler);
  }

  /**
   * Draws rulers of hardware again.
   * @param host the frame that the hardware is in, by default every one
   * @param drawMetal draws all rulers of its hardware, not just the ones named
   */
  updateMetalRuler(host: PartFrameData | null = null, drawMetal = true, ...rulers: RulerData[]): void {
    const targets: Target[] = rulers;
    if (drawMetal) targets.push(host ?? ALL_METALS);
    if (targets.length) this.drawing.ask(...targets);
  }

  /** Takes all rulers off the canvas until the next rebuild. */
  clear(): void {
    new RulerUpdateCommand({ clearAll: true }).execute();
  }

  /** @param x of an arc's label, from the middle of the chord, in mm; as y */
  moveArcInfo(arc: EdgeArcData, x: number, y: number): void {
    this.presenter.execute(new ArcRulerMoveCommand(arc, x, y));
  }

  /** The boxes of the rulers that are shown; none without a screen. */
  getRulerBounds(): readonly Rectangle[] {
    return this.views.assist?.rulers.boxes ?? [];
  }

  private draw(targets: ReadonlySet<Target>): void {
    const whole = !targets.size;
    if (whole || targets.has(CHANGES)) this.drawChanges(whole);
    if (whole) return;
    const frames: PartFrameData[] = [];
    const rulers: RulerData[] = [];
    for (const target of targets)
      if (target === ALL_METALS || target === CHANGES) continue;
      else if ('rulerType' in target) rulers.push(target);
      else frames.push(target);
    if (targets.has(ALL_METALS)) return new RulerUpdateCommand({ redraw: false, drawMetal: true, rulers }).execute();
    if (frames.length) new RulerUpdateCommand({ hosts: frames, redraw: false, drawMetal: true }).execute();
    if (rulers.length) new RulerUpdateCommand({ redraw: false, rulers }).execute();
  }

  private drawChanges(all: boolean): void {
    const { config, plan } = this;
    if (!plan) return new RulerUpdateCommand().execute();
    const { sillHeight, needCalculate, passValidate } = plan;
    const { metalRulerMode, reverseRuler, equipartitionRuler } = config;
    const inputs = [sillHeight, needCalculate, passValidate, metalRulerMode, reverseRuler, equipartitionRuler];
    const modules = this.watch.look(plan, all, inputs);
    const changed = modules.length < plan.modules.length ? new Set(modules) : null;
    new RulerUpdateCommand({ changed }).execute();
  }

  /** Shows just some rulers for a picture, or all again. */
  updateRulersShotcut(shotcut: boolean, hosts: readonly Module[] | null = null): void {
    new RulerShotcutCommand(shotcut, hosts).execute();
  }

  // --- typing ---

  /** Asks for the length that a ruler measures, for the height of an arch or the place of a hole. */
  inputSize(view: object): void {
    if ('edgeArcData' in view) this.typing.arc(view as ArcView);
    else if ((view as SizeView).data instanceof PartGlassHoleData) this.typing.hole(view as HoleView);
    else this.typing.edge(view as EdgeView);
  }

  inputMetal(view: object): void {
    this.typing.metal(view as SizeView);
  }

  /** Panes of a sash are changed where the sash is seen by itself. */
  inputRail(view: object): void {
    const { rail } = this.views;
    if (rail?.isOpen()) return this.typing.rail(view as SizeView);
    const host = (view as { data: RailRulerData }).data.host as FillRail | PartFanData;
    const fan = 'fan' in host ? host.fan : host;
    if (!this.plan?.editable || !fan) return;
    this.logics.shortcut.displayMenu(false);
    this.logics.rail.displayView(true, fan.leaf);
  }

  inputWall(view: object): void {
    this.typing.wall(view as WallRulerView);
  }

  inputOutline(view: object): void {
    this.typing.outline(view as OutlineView);
  }

  // --- moving ---

  /** Lets a ruler follow the pointer, away from what it measures. */
  startDrag(ruler: RulerData, press: Press): void {
    const { direction, offset, p1, p2, rulerType } = ruler;
    const views = ruler.views as unknown as GuidedView[];
    // Rulers of mullions and leaves form a chain between two points; hardware stands on its frame.
    const isChain = rulerType === RULER_STICKS || rulerType === RULER_LEAVES;
    const guided = rulerType !== 0;
    Drag.start(press, {
      views,
      way: ({ x, y }) => (direction === 'x' ? { x, y: 0 } : { x: 0, y }),
      show: () =>
        views.forEach((view, i) => {
          const [first, last] = isChain ? [i === 0, i === views.length - 1] : [true, true];
          if (guided) view.drawGuides(first ? p1 : null, last ? p2 : null);
        }),
      end: () => {
        for (const view of views) view.drawGuides();
      },
      drop: (way) => this.move(ruler, offset, way),
    });
  }

  /** Lets the height of a pane follow the pointer beside its sash. */
  startDragRail(ruler: RailRulerData, press: Press): void {
    const { offset } = ruler;
    Drag.start(press, {
      views: ruler.views as unknown as GuidedView[],
      way: ({ x }) => ({ x, y: 0 }),
      drop: (way) => this.move(ruler, offset, way),
    });
  }

  private move(ruler: RulerData, offset: number, { x, y }: PointLike): void {
    this.execute(new RulerMoveCommand(ruler, offset, offset + x + y));
  }

  /** Offers the base lines of the mullions at the end of a frame's ruler. */
  baselabelDownHandler(frame: PartFrameData, end: PointLike, axis: 'x' | 'y'): void {
    const { shortcut } = this.views;
    if (!frame.bom || !shortcut) return;
    const options = frame.bom.inBaselineArr;
    const sticks = this.getSticksInFrame(frame, axis, end);
    if (!options.length) return void CVPrompt.show('当前系列中梃可更改的基线选项为空，请到后台设置！');
    if (!sticks.length) return void CVPrompt.show('当前标尺没有可更改基线的中梃！');
    const common = new Set(sticks.map(({ baselabel }) => baselabel));
    const isCurrent = (value: string): boolean => common.size === 1 && common.has(value);
    shortcut.setData({
      menu: options.map(({ label, value }) => ({ name: label, selected: isCurrent(value) })),
      onClick: (name) => {
        const { value } = options.find(({ label }) => label === name)!;
        if (!isCurrent(value)) this.execute(new SectionBaselabelRulerChangeCommand(sticks, value));
      },
    });
    shortcut.setVisible(true);
  }

  /** The mullions' bars across the ruler that stand at one of its ends. */
  getSticksInFrame(frame: PartFrameData, axis: 'x' | 'y', end: PointLike): PartSectionStickData[] {
    const direction = axis === 'x' ? 'vertical' : 'horizontal';
    return childrenOf(frame, PartCode.STICK)
      .flatMap((stick) => childrenOf(stick, PartCode.SECTION_STICK))
      .filter(({ edge }) => edge?.direction === direction && MathUtil.equal(edge.p1![axis], end[axis], 2));
  }
}
