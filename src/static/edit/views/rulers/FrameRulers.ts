import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { RulerData } from '@edit/document/rulers/RulerData';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { EdgeSpan } from './EdgeSpan';
import { FrameEdgeRulers } from './FrameEdgeRulers';
import { FrameSpace, type RulerSettings } from './FrameSpace';
import type { HostRulers, RulerGroup, Side } from './HostRulers';
import type { Ruler } from './Ruler';
import { RulerChains } from './RulerChains';
import type { RulerItem, RulerList, RulerSource } from './RulerItem';
import type { Axis, Sides } from './RulerLevels';
import type { RulerRequest } from './RulerRequest';
import type { RulersView } from './RulersView';

/** The near side of each axis, then the far one. */
const SIDES = { x: ['top', 'bottom'], y: ['left', 'right'] } as const;
/** Where a frame keeps the records of each group. */
const LISTS = {
  x: { leaf: ['rulerLeafH'], stick: ['rulerStickHL', 'rulerStickHR', 'rulerComplexH'], frame: ['rulerHLv1'] },
  y: { leaf: ['rulerLeafV'], stick: ['rulerStickVL', 'rulerStickVR', 'rulerComplexV'], frame: ['rulerVLv1'] },
} as const satisfies Record<Axis, Record<string, readonly RulerList[]>>;
const ENTIRE = { x: 'rulerHLv2', y: 'rulerVLv2' } as const;
const TYPES = { frame: 3, stick: 4, leaf: 8 } as const;

/** Between others a frame has its sizes on its own glass, so many bands from its sides. */
const FRAME = 1.5;

type Group = keyof typeof TYPES;

/** Draws the rulers on the four sides of a frame: leaves innermost, then mullions, the frame's edges and its size. */
export class FrameRulers {
  /** Levels in use on each side. */
  private readonly used = { left: 0, top: 0, right: 0, bottom: 0 };

  /** @param frame one that has an area */
  constructor(
    private readonly frame: PartFrameData,
    private readonly view: RulersView,
    private readonly settings: RulerSettings,
    private readonly request: RulerRequest,
    private readonly entry: HostRulers,
  ) {}

  /** @returns how many levels stand above the frame and left of it */
  draw(): { levelH: number; levelV: number } {
    for (const axis of ['x', 'y'] as const) {
      const space = new FrameSpace(this.frame, axis, this.settings, this.entry.taken);
      const chains = new RulerChains(space);
      const outline = new FrameEdgeRulers(space);
      this.drawGroup(space, 'leaf', chains.filterLeafs());
      this.drawGroup(space, 'stick', chains.filterStickEdges());
      this.drawGroup(space, 'frame', outline.filterFrameEdges());
      this.drawEntire(space, outline.entire);
    }
    return { levelH: this.used.top + 1, levelV: this.used.left + 1 };
  }

  /** A group that isn't due keeps its rulers, and its room. */
  private drawGroup(space: FrameSpace, group: Group, { near, far }: Sides<RulerItem>): void {
    const lists = LISTS[space.axis][group].map((list) => this.frame[list]);
    const due = this.request.findRulers(lists);
    if (due) for (const list of lists) list.forEach((record) => this.view.clearRulers(record));
    const [nearSide, farSide] = SIDES[space.axis];
    for (const [side, levels] of [
      [nearSide, near],
      [farSide, far],
    ] as const) {
      if (due) this.entry[group][side] = this.drawFrameRuler(space, side, levels, group);
      this.used[side] += levels.length;
    }
  }

  private drawEntire(space: FrameSpace, item: RulerItem): void {
    const record = this.frame[ENTIRE[space.axis]];
    if (!this.request.isDue(record)) return;
    this.view.clearRulers(record);
    const [near, far] = SIDES[space.axis];
    const side = space.join === 1 ? far : near;
    this.entry.entire[near] = this.drawFrameRuler(space, side, [[item]], 'entire');
  }

  /** @returns those that take a typed size, the outermost level first */
  private drawFrameRuler(
    { axis, bounds, isJoined }: FrameSpace,
    side: Side,
    levels: readonly (readonly RulerItem[])[],
    group: RulerGroup,
  ): Ruler[] {
    const far = side === 'bottom' || side === 'right';
    const editable: Ruler[][] = [];
    for (const level of levels) {
      const rulers: Ruler[] = [];
      for (const item of level) {
        const record = this.recordOf(axis, group, item);
        const band = item.level + this.used[side];
        const outward = isJoined && !record.offset ? -band - FRAME : band;
        const position = bounds[side] + record.offset + (far ? outward + 1 : -outward) * DesignConsts.THICKNESS_RULER;
        const span = new EdgeSpan(item.p1, item.p2, axis, position, {
          next: item.p3,
          previous: item.p4,
          prev: item.prev,
        });
        const ruler = this.view.drawEdge(record, span, { entire: item.level === 0, baselabel: group !== 'leaf' });
        if (record.editable && !this.frame.disabled) rulers.push(ruler);
      }
      editable.unshift(this.settings.reverseRuler ? rulers.reverse() : rulers);
    }
    return editable.flat();
  }

  private recordOf(axis: Axis, group: RulerGroup, { source, p1, p2 }: RulerItem): RulerData {
    const record = source ? this.provide(group as Group, source) : this.frame[ENTIRE[axis]];
    const [from, to] = source?.ends ?? [p1, p2];
    record.p1 = from;
    record.p2 = to;
    return record;
  }

  private provide(group: Group, { list, partID }: RulerSource): RulerData {
    let record = this.frame[list].get(partID);
    if (!record) {
      record = new RulerData({ partID, rulerType: TYPES[group] });
      record.drawn = true;
      record.host = this.frame;
      this.frame[list].set(partID, record);
    }
    return record;
  }
}
