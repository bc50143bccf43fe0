import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import type { TemplateFrameData } from '@edit/catalog/templates/TemplateFrameData';
import type { Module } from '@edit/codes/kinds';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { AreaTopData } from '@edit/document/graph/AreaTopData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { OperationUtil } from '@edit/document/plan/OperationUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { RunMode } from '@edit/framework/session/RunMode';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Geom2DUtil } from '@edit/geometry/plane/Geom2DUtil';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { DockUtil } from './DockUtil';
import { ElevationArcUtil } from './ElevationArcUtil';
import { FrameBuildUtil } from './FrameBuildUtil';
import { FramePlacement, type Placement } from './FramePlacement';

/** Size of the first frame in the ERP mode, in mm. */
const FIRST_SIZE = 2000;

/** What a new frame is joined to: a frame, and the module at the end of its chain on one side. */
interface Joint {
  frame: PartFrameData;
  end: Module;
  side: number;
}

/** Adds a frame to the plan: its first one, or one that is joined to a free side of another or stands on its own. */
export class FrameAddCommand extends DWCommand {
  /** The new frame, once the command has run. */
  frame: PartFrameData | null = null;

  /**
   * @param selectPartData the frame to join; with corner posts beyond it on that side, the last of them is joined
   * @param pos a side of that frame, or `DockUtil.FREE`
   * @param isMain whether it is the plan's first frame
   * @param shape an outline drawn or measured, clockwise from its lower left corner; none for the scheme's own
   * @param selected whether it is then selected
   */
  constructor(
    readonly scheme: SchemeFrameData,
    readonly selectPartData: PartFrameData | null = null,
    readonly pos: number = DockUtil.FREE,
    readonly isMain = false,
    readonly shape: Shape2D | null = null,
    readonly selected = true,
  ) {
    super();
  }

  override get available(): boolean {
    return this.scheme.part !== null && this.plan !== null;
  }

  override processExecute(): void {
    const plan = this.plan!;
    const { isMain, logics, shape } = this;
    const frame = (this.frame = FrameBuildUtil.create(this.scheme, shape?.sections.length));
    if (isMain) frame.bordure = OrderOptionUtil.createBordure(frame);
    const joint = this.findJoint();
    const outline = shape ? this.placeShape(shape, joint) : this.placePreset(joint, plan);
    const area = this.createArea(outline);
    area.main = isMain;
    const isBox = !shape || AreaUtil.isRectangle(area);
    if (joint && isBox && FramePlacement.isTaken(area.bounds, joint.end))
      throw new RefusedError('该位置已有框，不能添加！');
    FrameBuildUtil.joinBars(frame);
    PartUtil.createView(frame);
    if (isMain && this.config.createSill && this.config.runMode === RunMode.CVN) FrameBuildUtil.addSills(frame, area);

    FrameBuildUtil.place(frame, area);
    if (joint) DockUtil.join(joint.end, joint.side, frame);
    PartUtil.registData(frame);
    AreaUtil.registData(area);
    if (plan.hasHostIDs) plan.hostIDs = [...plan.hostIDs, frame.id]; // else nobody would make or pay it
    if (!plan.mainFrame) {
      area.main = true; // that of an order's line was deleted before
      frame.bordure = OrderOptionUtil.createBordure(frame);
    }

    logics.project.updateDesign();
    logics.frameFree.frameAdded();
    StaticsUtil.restoreNumber(plan);
    if (this.selected) logics.select.select(false, frame);
    OperationUtil.recordEdit(`添加框 ’${frame.bale}’`);
    logics.sketch.fitView(!isMain); // with those that are there, since it is sized after them
  }

  override commandEnd(): void {
    super.commandEnd();
    this.logics.navigator.clearSelected();
  }

  private findJoint(): Joint | null {
    const { selectPartData: frame, pos: side } = this;
    if (this.isMain || side === DockUtil.FREE || !frame) return null;
    return { frame, end: DockUtil.retrieveEnd(frame, side), side };
  }

  private createArea(outline: Shape2D | Placement): AreaTopData {
    const template = this.scheme.part as TemplateFrameData;
    if (outline instanceof Shape2D) return AreaUtil.createData(template, outline)!;
    return AreaUtil.createData(template, outline.center, outline.width, outline.height)!;
  }

  /** A drawn outline keeps its size. Beside another frame it is moved there, and off what it would cover. */
  private placeShape(shape: Shape2D, joint: Joint | null): Shape2D {
    const bounds = Shape2DUtil.bounds(shape);
    this.frame!.arcInfo = ElevationArcUtil.measured(bounds.width);
    if (this.isMain) return shape;
    const { x, y } = joint
      ? FramePlacement.shift(bounds, joint.frame, joint.end, joint.side)
      : FramePlacement.clear(bounds, this.plan!);
    const outline = shape.clone();
    Geom2DUtil.move(outline, x, y);
    return outline;
  }

  private placePreset(joint: Joint | null, plan: ProjectData): Placement {
    if (joint) return this.placeBeside(joint);
    return this.isMain ? this.placeFirst() : this.placeFree(plan);
  }

  private placeBeside({ frame, end, side }: Joint): Placement {
    this.frame!.position = String(side);
    return FramePlacement.beside(frame, end, side, this.scheme.part!.shape === 'arc');
  }

  private placeFirst(): Placement {
    const { runMode, yun } = this.config;
    const center = DesignConsts.SKETCH_CENTER;
    if (runMode !== RunMode.CVN) return { center, width: FIRST_SIZE, height: FIRST_SIZE };
    this.frame!.arcInfo = ElevationArcUtil.measured(yun.length);
    return { center, width: yun.length, height: yun.height };
  }

  private placeFree(plan: ProjectData): Placement {
    return FramePlacement.besideNone(ProjectUtil.retrieveLTArea(plan)!, plan);
  }
}
