import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { WallType } from '@edit/codes/WallType';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { isArc } from '@edit/document/graph/kinds';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { WallData } from '@edit/document/walls/WallData';
import { ModuleMoveCommand } from '@edit/edits/frames/ModuleMoveCommand';
import { VertexAllChangeCommand } from '@edit/edits/frames/VertexAllChangeCommand';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { BreakedEdgeDragCommand } from '@edit/edits/mullions/BreakedEdgeDragCommand';
import { WallChangeCommand } from '@edit/edits/walls/WallChangeCommand';
import { WallDragCommand } from '@edit/edits/walls/WallDragCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import type { SideName, SketchCanvas } from '@edit/framework/registries/SketchCanvas';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { REFUSED } from '@edit/tools/drawing/REFUSED';
import { SizeDragUtil } from '@edit/tools/drawing/SizeDragUtil';
import { CloseAlignUtil } from '@edit/tools/snapping/CloseAlignUtil';
import { Drag, type Press } from '@edit/views/pointer/Drag';
import { sizeText } from '@edit/views/rulers/EdgeSpan';
import type { BaleItem } from '@edit/views/texts/BaleItem';

type Target = Module | WallData;
type WallView = Readonly<Record<'hRuler' | 'vRuler', { visible: boolean }>>;

/** A wall's sides jump onto lines within this distance, and it keeps so much of its size, in mm. */
const WALL_REACH = 100;
const THINNEST = 150;
const THINNEST_RIGUP = 120;
/** A shorter move is none, in mm. */
const SHORTEST = 0.005;
/** From a side to its size, where the ruler is. */
const BESIDE = DesignConsts.THICKNESS_RULER / 2;

/** The handles by which frames, corner posts and walls are resized and moved. */
export class FrameDragerLogic extends DWLogic {
  partSelect(part: object): void {
    const sketch = this.views.sketch;
    if (!sketch || !this.plan?.editable) return; // a locked plan gets no handles, since they could change nothing
    sketch.frameDrager.target = part;
    sketch.sideDrager.data = part;
    sketch.groupContainer.addChild(sketch.frameDrager);
    sketch.groupContainer.addChild(sketch.sideDrager);
  }

  /** Puts the handles around what they hold, after it was moved. */
  updatePos(): void {
    if ((this.target as { view?: object | null } | null)?.view) this.views.sketch!.frameDrager.refresh();
  }

  private get target(): Target | null {
    return (this.views.sketch?.frameDrager.target as Target | null | undefined) ?? null;
  }

  /** Lets sides of the part that the handles hold follow the pointer: the release gives it the size that is shown. */
  dragSides(press: Press, sides: readonly SideName[]): void {
    const { plan, target } = this;
    const box = target?.bounds as Rectangle | null | undefined;
    if (!plan || !target || !box) return;
    const wall = target instanceof WallData ? target : null;
    const lines = CloseAlignUtil.resetBySides(plan, wall, wall ? WALL_REACH : undefined);
    const frame = isPart(target, PartCode.FRAME) ? target : null;
    const refusal = frame && refuseResize(frame);
    const smallest = wall ? (wall.type === WallType.RIGUP ? THINNEST_RIGUP : THINNEST) : undefined;
    const limits = { smallest, steepest: frame ? steepestOf(frame) : undefined };
    Drag.start(press, {
      way: (by) => SizeDragUtil.way(box, sides, by, lines, limits),
      show: (way) => {
        this.setAside(true);
        const next = SizeDragUtil.stretch(box, sides, way);
        const lowered = frame?.area && !way.y ? SizeDragUtil.lowerArches(next, frame.area) : next;
        this.showSize(lowered, refusal ? REFUSED : undefined);
      },
      end: () => {
        this.setAside(false);
        this.logics.assist.clearAssist();
      },
      drop: (way) => {
        if (refusal) return void CVAlert.show('提示：', refusal);
        const { height, width } = SizeDragUtil.stretch(box, sides, way);
        if (wall) {
          const moved = sides.map((side) => (side === 'left' || side === 'right' ? way.x : way.y));
          this.execute(new WallChangeCommand(wall, sides, moved));
        } else if (frame) this.resizeFrame(frame, sides, way, { height, width });
      },
    });
  }

  /**
   * Hides what is drawn around the part while it is dragged.
   * @param options.handles also those that don't move along
   */
  private setAside(aside: boolean, { handles = aside } = {}): void {
    const { sketch } = this.views;
    this.logics.sketch.dimSizes(aside);
    if (!sketch) return;
    sketch.vertices.alpha = aside ? 0 : 1;
    sketch.groupContainer.alpha = handles ? 0 : 1;
    // A wall carries its own sizes.
    const { hRuler, vRuler } = (this.target as { view?: Partial<WallView> | null } | null)?.view ?? {};
    for (const ruler of [hRuler, vRuler]) if (ruler) ruler.visible = !handles;
  }

  private showSize(box: Rectangle, color?: number): void {
    const guides = this.views.sketch?.asist.lines;
    const { bottom, height, left, right, top, width } = box;
    guides?.clear();
    const corners = [
      { x: left, y: bottom },
      { x: left, y: top },
      { x: right, y: top },
      { x: right, y: bottom },
    ];
    guides?.trace(corners, { closed: true, fill: 0.06, width: 3, ...(color && { color }) });
    guides?.tell(sizeText(width), { x: (left + right) / 2, y: top - BESIDE }, color);
    guides?.tell(sizeText(height), { x: left - BESIDE, y: (top + bottom) / 2 }, color);
  }

  /** Makes one step of the history, also when a corner changes both sizes. */
  private resizeFrame(
    frame: PartFrameData,
    sides: readonly SideName[],
    way: PointLike,
    { height, width }: { height: number; width: number },
  ): void {
    const changes: VertexChangeCommand[] = [];
    const change = (axis: 'x' | 'y', size: number, near: SideName): void => {
      const direction = sides.includes(near) ? 'left' : 'right';
      changes.push(new VertexChangeCommand(frame, axis, size, { direction }));
    };
    if (way.x) change('x', width, 'left');
    if (way.y) change('y', height, 'top');
    // A half disc has to be low enough before it gets narrower, and wide enough before it gets higher.
    if (width < frame.width && steepestOf(frame)) changes.reverse();
    this.execute(changes.length === 1 ? changes[0]! : new VertexAllChangeCommand(changes));
  }

  /** Lets the part that the handles hold follow the pointer, with all that is joined to it. */
  topLeftDownHandler(press: Press): void {
    const { plan, target } = this;
    const { sketch } = this.views;
    if (!plan || !target || !sketch) return;
    const parts = target instanceof WallData ? [target] : ProjectUtil.getLinkedParts(target, null, true);
    const box = target instanceof WallData ? target.bounds : ProjectUtil.getLinkedBound(parts as Module[]);
    if (!box) return;
    const lines = CloseAlignUtil.resetByDrag(plan, box, new Set(parts));
    Drag.start(press, {
      views: viewsOf(new Set<object>(parts), plan, sketch),
      way: ({ x, y }) => {
        const [left, top] = [lines.getCloseX(box.left + x), lines.getCloseY(box.top + y)];
        return {
          x: left === null ? Math.round(x) : left - box.left,
          y: top === null ? Math.round(y) : top - box.top,
        };
      },
      show: () => this.setAside(true, { handles: false }),
      end: () => this.setAside(false),
      drop: ({ x, y }) => {
        if (Math.hypot(x, y) < SHORTEST) return;
        if (target instanceof WallData) this.execute(new WallDragCommand(target, x, y));
        else this.execute(new ModuleMoveCommand(target, null, x, y));
      },
    });
  }

  /** Moves the main frame with all that is joined to it, in mm. */
  moveFrameHandler(dx: number, dy: number): void {
    const frame = this.plan?.mainFrame;
    if (frame) this.execute(new ModuleMoveCommand(frame, null, dx, dy));
  }

  /** @param stickEdge the mullion that laps on the edge */
  dragSide(edge: EdgeData, stickEdge: EdgeData | null, dx: number, dy: number): void {
    const [x, y] = [Math.floor(dx), Math.floor(dy)];
    if (stickEdge && (x || y)) this.execute(new BreakedEdgeDragCommand(edge, stickEdge, x, y));
  }
}

/** How high half discs and discs can be, as a share of their width. Only arches make up their height. */
function steepestOf({ area }: PartFrameData): number | undefined {
  return area?.vertexes.length === 2 ? area.edges.filter(isArc).length / 2 : undefined;
}

/** Why the frame can't get another size by its handles; nothing when it can. */
function refuseResize(frame: PartFrameData): string | null {
  const { area } = frame;
  if (area && AreaUtil.containsArcEdge(area) && PartUtil.retrieveSticksInFrame(frame).length)
    return '弧形框添加梃后不允许再修改整体尺寸！';
  const ends = area ? AreaUtil.retrieveAllVertices(area) : [];
  return ends.some(({ hostEdge }) => isArc(hostEdge)) ? '包含弧梃的框不允许修改整体尺寸！' : null;
}

/** All that is drawn of some parts, wherever it lies on the sketch. */
function viewsOf(parts: ReadonlySet<object>, plan: ProjectData, sketch: SketchCanvas): { x: number; y: number }[] {
  const hosted = (part: PartData | null | undefined): boolean => part?.host != null && parts.has(part.host);
  const views: (object | null | undefined)[] = [sketch.frameDrager];
  for (const part of parts) views.push((part as { view?: object | null }).view);
  for (const area of plan.areas.toArray()) if (area.frame && parts.has(area.frame)) views.push(area.view);
  for (const item of sketch.bale.children as BaleItem[]) if (hosted(item.part)) views.push(item);
  for (const text of plan.anguleTexts.toArray()) if (text.part && parts.has(text.part)) views.push(text.view);
  for (const text of plan.leafTexts.toArray()) if (hosted(text.leaf)) views.push(text.view);
  for (const text of plan.glassTexts.toArray()) if (hosted(text.glass)) views.push(text.view);
  for (const text of plan.cornerTexts.toArray()) if (hosted(text.corner)) views.push(text.view);
  return [...new Set(views)].filter((view) => view != null) as { x: number; y: number }[];
}
