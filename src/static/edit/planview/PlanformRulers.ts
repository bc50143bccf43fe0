import { CornerAcreageType } from '@edit/codes/CornerAcreageType';
import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { PlanformRulerData } from '@edit/document/rulers/PlanformRulerData';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PlanformFrameView } from './PlanformFrameView';
import { PlanformRuler, REACH } from './PlanformRuler';
import type { TextLayer } from './TextLayer';

const { AB, A, B } = CornerAcreageType;
const isFrame = (part: Module | null): part is PartFrameData => isPart(part, PartCode.FRAME);
const isStraight = ({ angle }: PartCornerData): boolean => angle === 180;

/**
 * How far a post is drawn to reach beyond the end of a frame, along that frame: on the side toward which the next frame
 * turns, the room ends at the frame's own end.
 */
function reachOf(corner: PartCornerData, { side }: PlanformFrameView): number {
  if (isStraight(corner)) return DesignConsts.PLANFORM_FRAME_HEIGHT / 2;
  if (side < 0 && corner.angle > 180) return 0;
  return DesignConsts.PLANFORM_FRAME_HEIGHT * Math.sin((Math.abs(180 - corner.angle) * Math.PI) / 180);
}

/** What a post adds to the length of a frame's run: the face that lies on the frame's side, if it counts. */
function lengthOf({ acreageType, belong, length, width }: PartCornerData, frame: PartFrameData): number {
  if (acreageType === AB) return belong === frame ? length : width;
  return { [A]: width, [B]: length }[acreageType] ?? 0;
}

/** What a frame takes of the wall, in mm: a mason builds the opening by it, so of a bent one it is the chord. */
const spanOf = ({ arcInfo, width }: PartFrameData): number =>
  arcInfo?.angle ? MathUtil.float(arcInfo.chordLength, 1) : width;

interface Stretch {
  /** In the drawing. */
  readonly drawn: number;
  /** In the real window. */
  readonly value: number;
}

const sum = (stretches: readonly Stretch[]): Stretch => ({
  drawn: stretches.reduce((total, { drawn }) => total + drawn, 0),
  value: stretches.reduce((total, { value }) => total + value, 0),
});

/** Posts on the left of a frame that its run begins with. */
function postsBefore(frame: PartFrameData): PartCornerData[] {
  const near = frame.rigupLeft;
  if (!near || isFrame(near)) return [];
  if (!isStraight(near)) return [near];
  const line = [near, ...ProjectUtil.getLinedParts(near, 'l')];
  const posts = line.filter((part) => isPart(part, PartCode.CORNER));
  return posts.length === line.length ? posts : [];
}

/** Sizes beside the frames: the width of each, and further out the length of the run that it begins. */
export class PlanformRulers {
  constructor(
    private readonly plan: ProjectData,
    private readonly views: ReadonlyMap<PartFrameData, PlanformFrameView>,
    private readonly rulers: TextLayer,
  ) {}

  /** @param withRuns not for a picture of single frames */
  draw(withRuns: boolean): void {
    for (const view of this.views.values()) {
      const { frame, reach } = view;
      this.place(this.plan.planformRulers, view, 0, frame.width, reach, spanOf(frame));
      if (withRuns) this.drawRun(view);
    }
  }

  private drawRun(view: PlanformFrameView): void {
    const { frame } = view;
    const posts = postsBefore(frame);
    if (!posts.length && (frame.rigupLeft || !frame.rigupRight)) return;
    const before = sum(posts.map((post) => ({ drawn: reachOf(post, view), value: lengthOf(post, frame) })));
    const [near] = posts;
    const counts = near && ([A, AB].includes(near.acreageType) || isStraight(near));
    const run = this.runFrom(view);
    const value = run.value + (counts ? before.value : 0);
    this.place(
      this.plan.outerPlanformRulers,
      view,
      -before.drawn,
      run.drawn,
      run.reach + REACH * this.rulers.pixel,
      value,
    );
  }

  /** From a frame to the right, up to and with the first post that turns. */
  private runFrom(first: PlanformFrameView): Stretch & { readonly reach: number } {
    const { frame } = first;
    const stretches: Stretch[] = [];
    const passed = new Set<Module>();
    let reach = 0;
    for (let part: Module | null = frame; part && !passed.has(part); part = part.rigupRight) {
      passed.add(part);
      if (isFrame(part)) {
        const view = this.views.get(part);
        if (!view) continue;
        reach = Math.max(reach, view.reach);
        stretches.push({ drawn: part.width, value: spanOf(part) });
      } else {
        stretches.push({
          drawn: reachOf(part, first),
          value: isStraight(part) ? part.thickness : lengthOf(part, frame),
        });
        if (!isStraight(part)) break;
      }
    }
    return { ...sum(stretches), reach };
  }

  /** @param reach how far away from the frame, on the side of its sizes */
  private place(
    records: KeyedCollection<PlanformRulerData>,
    view: PlanformFrameView,
    from: number,
    to: number,
    reach: number,
    value: number,
  ): void {
    const { frame, side } = view;
    const { id } = frame;
    const record = records.get(id) ?? new PlanformRulerData({ partID: id });
    records.set(id, record);
    // A ruler stands on the left of its way.
    const way = side < 0 ? [from, to] : [to, from];
    const [start, end] = way.map((x) => view.matrix.apply({ x, y: side * reach }));
    this.rulers.add(new PlanformRuler(record, start!, end!, value, this.rulers.pixel));
  }
}
