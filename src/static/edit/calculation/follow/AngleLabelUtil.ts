import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { ModuleMemo } from '@edit/document/plan/ModuleMemo';
import { PlanMemo } from '@edit/document/plan/PlanMemo';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { FrameAngleBaleData } from '@edit/document/texts/FrameAngleBaleData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';

/** From the corner to its label, in mm. */
const DISTANCE = 80;

/** What a label of a frame says, and where. In mm on the sketch. */
interface AngleLabel extends PointLike {
  readonly part: PartFrameData;
  readonly label: string;
  /** Marks a joint. */
  readonly rigup: boolean;
  /** Of a joint: the axis it runs along and its length. */
  readonly sumAxis: string;
}

/** Labels at the corners of frames. */
export class AngleLabelUtil extends NoInstance {
  /**
   * Labels the angles and joints of all frames anew. Labels that still hold stay.
   * @returns whether any has changed
   */
  static update(plan: ProjectData, joints: boolean): boolean {
    const labels = plan.frames.flatMap((frame) => labelsOf(frame, joints));
    const old = plan.anguleTexts.toArray();
    const last = settled.get(plan);
    if (last?.texts === old && isSame(last.labels, labels)) return false;
    const holds = labels.length === old.length && labels.every((label, i) => keyOf(label) === keyOf(old[i]!));
    if (!holds) AngleLabelUtil.replace(plan, old, labels);
    settled.set(plan, { labels, texts: plan.anguleTexts.toArray() });
    return !holds;
  }

  private static replace(plan: ProjectData, old: readonly FrameAngleBaleData[], labels: readonly AngleLabel[]): void {
    plan.anguleTexts.clear();
    const kept = new Map(old.map((label) => [keyOf(label), label]));
    for (const { part, ...values } of labels) {
      const label = kept.get(keyOf({ part, ...values })) ?? assign(new FrameAngleBaleData(values), { part });
      plan.anguleTexts.set(label.id, label);
    }
  }
}

/** The labels that each plan was given last, and the texts that came of them. */
const settled = new WeakMap<ProjectData, { labels: readonly AngleLabel[]; texts: readonly FrameAngleBaleData[] }>();

const isSame = (a: readonly unknown[], b: readonly unknown[]): boolean =>
  a.length === b.length && a.every((each, i) => each === b[i]);

/** What stands right of a frame and below it. */
const neighbours = new PlanMemo('structure', ({ rigupRight, rigupBottom }: PartFrameData) =>
  [rigupRight?.code, rigupBottom?.code].join(),
);

/** By what else they depend on. */
const known = new ModuleMemo((_frame: PartFrameData) => new Map<string, readonly AngleLabel[]>());

function labelsOf(frame: PartFrameData, joints: boolean): readonly AngleLabel[] {
  const kept = known.get(frame);
  const key = joints ? neighbours.get(frame) : '';
  let labels = kept.get(key);
  if (!labels) kept.set(key, (labels = createAngleLabels(frame, joints)));
  return labels;
}

const keyOf = ({ part, label, x, y, sumAxis }: AngleLabel | FrameAngleBaleData): string =>
  [part?.id, label, x, y, sumAxis].join();

/** The labels of one frame: where others are joined to its right and bottom, then its angles that aren't right ones. */
function createAngleLabels(frame: PartFrameData, joints: boolean): AngleLabel[] {
  const labels = joints ? createJointLabels(frame) : [];
  return frame.area && AreaUtil.isRectangle(frame.area) ? labels : [...labels, ...createCornerLabels(frame)];
}

function createJointLabels(frame: PartFrameData): AngleLabel[] {
  const { area, rigupRight, rigupBottom } = frame;
  if (!area || !(rigupRight || rigupBottom)) return [];
  const { right, top, bottom, width, height } = area.bounds;
  const [, , side, base] = AreaUtil.isRectangle(area) ? area.edges : [];
  const label = ({ x, y }: PointLike, axis: string, length: number): AngleLabel => {
    return { part: frame, x, y, label: '拼', rigup: true, sumAxis: `${axis},${length}` };
  };
  const labels: AngleLabel[] = [];
  if (rigupRight?.code === PartCode.FRAME) {
    const below = side?.p2 && { x: side.p2.x, y: side.p2.y + DISTANCE };
    labels.push(label(below ?? { x: right, y: top - DISTANCE }, 'y', below ? side.length : height));
  }
  if (rigupBottom?.code === PartCode.FRAME) {
    const beside = base?.p1 && { x: base.p1.x + DISTANCE, y: base.p1.y };
    labels.push(label(beside ?? { x: right + DISTANCE, y: bottom }, 'x', beside ? base.length : width));
  }
  return labels;
}

function createCornerLabels(frame: PartFrameData): AngleLabel[] {
  const points = frame.area?.vertexPoints ?? [];
  return points.flatMap((corner, i) => {
    const from = Point2DUtil.angle(corner, points.at(i - 1)!);
    const turn = MathUtil.moduloAngle(Point2DUtil.angle(corner, points[(i + 1) % points.length]!) - from, true);
    const inner = turn > Math.PI ? 2 * Math.PI - turn : turn;
    const degrees = MathUtil.float(MathUtil.radianToAngle(inner), 1);
    if (degrees % 90 === 0) return [];
    // On the side of the smaller angle.
    const { x, y } = Point2DUtil.offset(corner, from + turn / 2, turn > Math.PI ? -DISTANCE : DISTANCE);
    return { part: frame, x, y, label: `${degrees}°`, rigup: false, sumAxis: '' };
  });
}
