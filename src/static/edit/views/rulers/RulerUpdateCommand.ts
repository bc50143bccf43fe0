import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { boundsOf } from '@edit/document/plan/moduleBounds';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { RulerData } from '@edit/document/rulers/RulerData';
import { RulerUtil } from '@edit/document/rulers/RulerUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { Memo } from '@edit/framework/records/Memo';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { CORNER_RULER, EdgeSpan, PLAN_RULER } from './EdgeSpan';
import { FrameRulers } from './FrameRulers';
import { HostRulers } from './HostRulers';
import { MetalRulers } from './MetalRulers';
import { OutlineRulers, type OutlineSide } from './OutlineRulers';
import type { Ruler } from './Ruler';
import { across, type Axis } from './RulerLevels';
import { RulerNeighbours } from './RulerNeighbours';
import { RulerRequest } from './RulerRequest';
import type { RulersView } from './RulersView';

const BAND = DesignConsts.THICKNESS_RULER;
const CORNER_COLOR = 0x212498;
/** Rulers that are switched off stay in sight, so that they can be switched on again; these more faintly than others. */
const FAINT = 0.1;

/** What a run draws; by default all rulers of the plan. */
interface RulerScope {
  /** Takes all rulers away and draws none. */
  readonly clearAll?: boolean;
  /** Frames and corner posts to work on, by default all. */
  readonly hosts?: readonly Module[];
  /** Draws every ruler; false for those only that are asked for below. */
  readonly redraw?: boolean;
  /** Draws every ruler of hardware. */
  readonly drawMetal?: boolean;
  /** Draws these, with those that measure the same part. */
  readonly rulers?: readonly RulerData[];
  /** All others keep their rulers. */
  readonly changed?: ReadonlySet<object> | null;
}

/**
 * Builds the rulers of the open plan anew, all of them or those that have changed. Records keep where the user has put a
 * ruler; the views come from the ruler layer, which gives a record its former ones back. Run by `RulerLogic`.
 */
export class RulerUpdateCommand extends DWCommand {
  /** How many levels of rulers stand above each frame and left of it. */
  readonly levelCount = new Map<string, { levelH: number; levelV: number }>();
  private readonly clearAll: boolean;
  private readonly hosts: readonly Module[] | null;
  private readonly changed: Set<object> | null;
  private readonly request: RulerRequest;
  /** The sides of frames at which others stand. */
  private readonly taken = new Map<PartFrameData, string>();

  constructor({
    clearAll = false,
    hosts,
    redraw = true,
    drawMetal = false,
    rulers = [],
    changed = null,
  }: RulerScope = {}) {
    super({ revokable: false });
    this.clearAll = clearAll;
    this.hosts = hosts ?? null;
    this.changed = changed && new Set(changed);
    this.request = new RulerRequest(redraw, drawMetal, rulers);
  }

  private get view(): RulersView | undefined {
    return this.views.assist?.rulers;
  }

  override processExecute(): void {
    const { view } = this;
    if (!view || this.logics.ruler.willDelay) return;
    Memo.within(() => this.build(view));
    view.settle();
  }

  private build(view: RulersView): void {
    const { plan } = this;
    const modules: Module[] = plan ? [...plan.frames, ...plan.corners] : [];
    const hosts = this.hosts ?? modules;
    if (plan && this.request.all) this.findNeighbours(plan.frames, modules);
    this.clear(view, hosts);
    if (plan && !this.clearAll) {
      for (const host of hosts)
        if (!this.isDue(host)) this.levelCount.set(host.id, this.entryOf(host).levels);
        else if (isPart(host, PartCode.FRAME)) this.frameDraw(view, plan, host);
        else this.cornerDraw(view, host);
      if (!this.hosts && hosts.length > 1) this.entireDraw(view, plan, hosts);
      this.outLineDraw(view, plan);
    }
    this.views.findRulers = () => (this.clearAll ? [] : this.findAllEditableRulers(modules));
  }

  /** A frame that gets or loses a neighbour has its sizes elsewhere, though nothing of its own has changed. */
  private findNeighbours(frames: readonly PartFrameData[], modules: readonly Module[]): void {
    const neighbours = new RulerNeighbours(modules);
    for (const frame of frames) {
      const taken = neighbours.sidesOf(frame);
      if (taken !== this.entryOf(frame).taken) this.changed?.add(frame);
      this.taken.set(frame, taken);
    }
  }

  /** A post between two modules has a ruler only while none of theirs shows the same. */
  private isDue(host: Module): boolean {
    const { changed } = this;
    if (!changed || changed.has(host)) return true;
    return isPart(host, PartCode.CORNER) && [host.rigupLeft, host.rigupRight].some((part) => part && changed.has(part));
  }

  private entryOf({ id }: Module): HostRulers {
    const { hostRulers } = this.views;
    const entry = (hostRulers.get(id) as HostRulers | undefined) ?? new HostRulers();
    if (!hostRulers.contains(id)) hostRulers.set(id, entry);
    return entry;
  }

  private clear(view: RulersView, hosts: readonly Module[]): void {
    const { hostRulers } = this.views;
    if (this.clearAll || this.request.all) {
      if (!this.changed) view.removeRulers();
      const ids = new Set(hosts.map(({ id }) => id));
      for (const id of hostRulers.keys()) if (!ids.has(id)) this.forget(view, id);
      if (this.changed) {
        for (const host of hosts) if (this.isDue(host)) this.forget(view, host.id);
        for (const ruler of [this.plan?.rulerH, this.plan?.rulerV]) if (ruler) view.clearRulers(ruler);
      }
    } else if (this.request.metals) {
      view.removeRulers((record) => {
        if (!RulerRequest.isMetal(record)) return false;
        const { frame } = record.host as { frame: PartFrameData | null };
        return !frame || hosts.includes(frame);
      });
    }
  }

  private forget(view: RulersView, id: string): void {
    const { hostRulers } = this.views;
    for (const record of (hostRulers.get(id) as HostRulers | undefined)?.records ?? []) view.clearRulers(record);
    hostRulers.delete(id);
  }

  private frameDraw(view: RulersView, plan: ProjectData, frame: PartFrameData): void {
    const { request } = this;
    if (!frame.area?.edges.length) return;
    const entry = this.entryOf(frame);
    view.noted = entry.records;
    entry.taken = this.taken.get(frame) ?? entry.taken;
    if (request.concerns(frame, plan)) entry.levels = new FrameRulers(frame, view, this.config, request, entry).draw();
    this.levelCount.set(frame.id, entry.levels);
    for (const { ruler, edge } of RulerUtil.findShowRulerArcSectionsInFrame(frame)) {
      if (!ruler || !request.isDue(ruler)) continue;
      view.clearRulers(ruler);
      view.drawArc(ruler, edge as EdgeArcData);
    }
    if (!request.anyMetal) return;
    entry.metals = RulerUtil.findShowRulerMetalsInFrame(frame);
    new MetalRulers(plan, view, request).draw(frame, entry.metals);
  }

  /** Beside the post's free face. Between two others on the post itself, unless a ruler there shows the same. */
  private cornerDraw(view: RulersView, corner: PartCornerData): void {
    const { ruler, edge, thickness, rigupLeft, rigupRight } = corner;
    if (!edge?.p1 || !edge.p2 || !this.request.isDue(ruler)) return;
    view.clearRulers(ruler);
    view.noted = this.entryOf(corner).records;
    const axis = corner.shape === 'corner_v' ? 'y' : 'x';
    const middle = edge.p1[across(axis)];
    const face = rigupLeft ? (rigupRight ? BAND / 2 : thickness / 2 + BAND) : -thickness / 2;
    const span = new EdgeSpan(edge.p2, edge.p1, axis, middle + ruler.offset + face, { type: CORNER_RULER });
    if (rigupLeft && rigupRight && view.isMeasured(span, middle, thickness / 2)) return;
    view.drawEdge(ruler, span, { color: CORNER_COLOR, direct: 1, faint: FAINT });
  }

  /** The size of the whole plan, one band beyond all other rulers. */
  private entireDraw(view: RulersView, plan: ProjectData, hosts: readonly Module[]): void {
    view.noted = null;
    const { left, top, right, bottom } = ProjectUtil.calculateProjectRect(plan);
    const start = { x: left, y: top };
    const draw = (ruler: RulerData, end: PointLike, axis: Axis, faint?: number): void => {
      if (!this.request.isDue(ruler)) return;
      const [side, count] = axis === 'x' ? (['top', 'levelH'] as const) : (['left', 'levelV'] as const);
      const reach = hosts.map((host) => {
        const bounds = boundsOf(host);
        return bounds ? bounds[side] - (this.levelCount.get(host.id)?.[count] ?? 1) * BAND : Infinity;
      });
      const position = Math.min(...reach) + ruler.offset;
      view.clearRulers(ruler);
      ruler.p1 = start;
      ruler.p2 = end;
      const span = new EdgeSpan(start, end, axis, position, { type: PLAN_RULER });
      view.drawEdge(ruler, span, { faint, buttonMode: false });
    };
    draw(plan.rulerH, { x: right, y: top }, 'x');
    draw(plan.rulerV, { x: left, y: bottom }, 'y', FAINT);
  }

  private outLineDraw(view: RulersView, plan: ProjectData): void {
    const { outLineData, dataOffSetX, dataOffSetY } = this.config;
    view.removeOutline();
    if (!outLineData) return;
    const { left, top, width, height } = outLineData;
    const opening = new Rectangle(left + dataOffSetX, top + dataOffSetY, width, height);
    const gaps = OutlineRulers.gaps(ProjectUtil.calculateProjectRect(plan), opening);
    for (const [side, line] of Object.entries(gaps))
      view.drawOutline(side as OutlineSide, line, line.length.toFixed(2));
  }

  /** In the order in which sizes are typed one after the other: frame by frame, from left to right. */
  private findAllEditableRulers(modules: readonly Module[]): Ruler[] {
    const placed = modules.map((host) => ({
      host,
      at: isPart(host, PartCode.FRAME) ? host.area?.vertexes[0] : host.edge?.p1,
    }));
    placed.sort((a, b) => (a.at?.x ?? 0) - (b.at?.x ?? 0) || (a.at?.y ?? 0) - (b.at?.y ?? 0));
    return placed.flatMap(({ host }) => (isPart(host, PartCode.FRAME) ? this.editableOf(host) : viewsOf(host.ruler)));
  }

  private editableOf(frame: PartFrameData): Ruler[] {
    const entry = this.views.hostRulers.get(frame.id) as HostRulers | undefined;
    if (!entry) return [];
    const arcs = RulerUtil.findShowRulerArcSectionsInFrame(frame).filter(
      ({ edge }) => (edge as EdgeArcData).arcHeightChangable,
    );
    const metals = entry.metals.filter(({ product }) => product?.metalSillHeightEditable);
    const ground = this.config.metalRulerMode === 1;
    return [
      ...entry.rulers,
      ...arcs.flatMap(({ ruler }) => viewsOf(ruler)),
      ...metals.flatMap((metal) => viewsOf(ground ? metal.rulerOffsetGround : metal.rulerOffset)),
    ];
  }
}

function viewsOf(ruler: RulerData | null): Ruler[] {
  return (ruler?.views ?? []) as Ruler[];
}
