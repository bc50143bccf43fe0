import type { Drawn } from '@edit/controllers/canvas/showViews';
import { RulerShotcutCommand } from '@edit/details/RulerShotcutCommand';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { RulerData } from '@edit/document/graph/RulerData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import { RailRulerData } from '@edit/document/parts/RailRulerData';
import type { Module } from '@edit/document/parts/kinds';
import { PlanWatch } from '@edit/controllers/canvas/PlanWatch';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { ArcRulerMoveCommand } from '@edit/structure/ArcRulerMoveCommand';
import { RulerUpdateCommand } from '@edit/views/rulers/RulerUpdateCommand';

/** Stands for the hardware of every frame. */
const ALL_METALS: unique symbol = Symbol('metals');
/** Stands for the rulers of all that has changed. */
const CHANGES: unique symbol = Symbol('changes');
type Target = RulerData | PartFrameData | typeof ALL_METALS | typeof CHANGES;

/** Dimension lines and typing into them. */
export class RulerLogic extends DWLogic {
  /** Holds rebuilds back while many parts are added one by one. */
  willDelay = false;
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
    new RulerUpdateCommand(true).execute();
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
    if (targets.has(ALL_METALS)) return new RulerUpdateCommand(false, null, false, true, rulers).execute();
    if (frames.length) new RulerUpdateCommand(false, frames, false, true).execute();
    if (rulers.length) new RulerUpdateCommand(false, null, false, false, rulers).execute();
  }

  private drawChanges(all: boolean): void {
    const { config, plan } = this;
    if (!plan) return new RulerUpdateCommand().execute();
    const { sillHeight, needCalculate, passValidate } = plan;
    const { metalRulerMode, reverseRuler, equipartitionRuler } = config;
    const inputs = [sillHeight, needCalculate, passValidate, metalRulerMode, reverseRuler, equipartitionRuler];
    const modules = this.watch.look(plan, all, inputs);
    const changed = modules.length < plan.modules.length ? new Set(modules) : null;
    new RulerUpdateCommand(false, null, true, false, null, changed).execute();
  }

  /** Shows just some rulers for a picture, or all again. */
  updateRulersShotcut(shotcut: boolean, hosts: readonly Module[] | null = null): void {
    new RulerShotcutCommand(shotcut, hosts).execute();
  }

  inputSize(view: object, successive = false): void {
    this.notBuilt('inputSize');
  }

  inputMetal(view: object, successive = false): void {
    this.notBuilt('inputMetal');
  }

  inputRail(view: object): void {
    this.notBuilt('inputRail');
  }

  inputWall(view: object): void {
    this.notBuilt('inputWall');
  }

  inputOutline(view: object): void {
    this.notBuilt('inputOutline');
  }

  /** @param value by default what the keypad shows, in mm */
  changeSize(value: number | null = null): void {
    this.notBuilt('changeSize');
  }

  /** Goes on with the next ruler that can be typed into. */
  inputNext(): void {
    this.notBuilt('inputNext');
  }

  hideInput(): void {
    this.notBuilt('hideInput');
  }

  /** Lets a ruler follow the pointer. */
  startDrag(ruler: RulerData): void {
    this.notBuilt('startDrag');
  }

  startDragRail(ruler: RailRulerData, view: object): void {
    this.notBuilt('startDragRail');
  }

  /** Offers the base lines of the mullions at the end of a frame's ruler. */
  baselabelDownHandler(frame: PartFrameData, end: PointLike, axis: 'x' | 'y'): void {
    this.notBuilt('baselabelDownHandler');
  }
}
