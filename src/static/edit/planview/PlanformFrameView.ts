import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { PartTextPlanformLeafData } from '@edit/document/texts/PartTextPlanformLeafData';
import { assign } from '@edit/framework/records/assign';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { Figure } from './Figure';
import { PlanformBand } from './PlanformBand';
import { isFolding, PlanformFanView } from './PlanformFanView';
import { type FrameEntry, type LeafEntry, PlanformLayoutUtil } from './PlanformLayoutUtil';
import { PlanformStickView } from './PlanformStickView';
import { PlanformText } from './PlanformText';
import type { TakenSpace } from './TakenSpace';
import type { TextLayer } from './TextLayer';

const { PLANFORM_FILL_COLOR, PLANFORM_FRAME_HEIGHT: DEPTH, PLANFORM_LINE_COLOR: INK } = DesignConsts;
const JAMB = 0.3 * DEPTH;
/** Folding panels leave room between the two stacks. */
const FOLDED = 0.9;
/** Between a frame and its leaves' names, in px of the picture. */
const BESIDE = 3;

/** A frame as seen from above, in coordinates of its band: its ends, mullions and the sashes that open. */
export class PlanformFrameView extends Figure {
  readonly frame: PartFrameData;
  readonly band: PlanformBand;
  readonly fans: PlanformFanView[] = [];
  /** Where its sizes and names stand: -1 outdoors, 1 in the room when other frames lie outdoors. */
  readonly side: 1 | -1;
  private readonly left: number;
  /** How far its hardware's names come on that side. */
  private named = 0;

  constructor(private readonly entry: FrameEntry) {
    super();
    const frame = (this.frame = entry.part);
    this.left = frame.bounds?.left ?? 0;
    const turns = [turnAt(frame, 'rigupLeft'), turnAt(frame, 'rigupRight')];
    this.side = Math.max(...turns) > 180 && Math.min(...turns) >= 180 ? 1 : -1;
    this.band = new PlanformBand(frame.width, frame.arcInfo);
    const { bl, rotation } = frame.layout.bound2d!;
    this.moveTo(bl, MathUtil.angleToRadian(rotation));
    this.drawBand();
    PlanformLayoutUtil.findLeafStickChainList(entry);
    for (const leaf of entry.leafs) this.drawLeaf(leaf);
    for (const stick of entry.sticks) this.add(new PlanformStickView(stick, this.left, this.band));
  }

  /** How far the drawing comes on the side of its sizes: sashes may open there, and a bent frame rises. */
  get reach(): number {
    const { bottom = 0, top = -DEPTH } = this.bounds ?? {};
    return Math.max(this.side < 0 ? -top : bottom, this.named);
  }

  /** Where no text can stand, beside the figures of the drawing. */
  get strip(): PointLike[] {
    const { band, matrix } = this;
    return band.traceBox(new Rectangle(0, -DEPTH, band.width, DEPTH)).map((point) => matrix.apply(point));
  }

  /** Has the sizes stand beyond a text that runs along the frame. */
  makeRoom(text: PlanformText): void {
    const { rotation, side, x, y } = this;
    const place = Point2DUtil.rotate({ x: text.x - x, y: text.y - y }, -rotation);
    if (text.visible) this.named = Math.max(this.named, side * place.y + text.room.height / 2);
  }

  private drawBand(): void {
    const { band } = this;
    // Of a bent frame it would stick out beyond the ends.
    const start = band.isArc ? JAMB : 0;
    const axis = [
      { x: start, y: -DEPTH / 2 },
      { x: band.width - start, y: -DEPTH / 2 },
    ];
    this.line(band.trace(axis), { width: 15, dash: [50, band.isArc ? 50 : 40] });
    for (const x of [0, band.width - JAMB])
      this.rectangle(new Rectangle(x, -DEPTH, JAMB, DEPTH), { width: 10, color: INK, fill: PLANFORM_FILL_COLOR });
  }

  private drawLeaf(leaf: LeafEntry): void {
    const { openPosition } = leaf.part;
    // Each stack keeps to the side of the opening that it folds against.
    const [first, second] = [leaf.minX!, leaf.maxX!].map((side) =>
      assign(new Figure(), { scaleX: FOLDED, x: (1 - FOLDED) * (side - this.left) }),
    );
    for (const fan of leaf.fans) {
      const group = fan.split > openPosition ? second! : first!;
      const holder = isFolding(fan.openMode) ? group : this;
      if (holder !== this && !group.parent) this.add(group);
      this.fans.push(holder.add(new PlanformFanView(fan, leaf, this.left, this.band)));
    }
  }

  /** Names of the leaves that open, in the layer of texts: each right at its leaf, on the side without sizes. @returns those further away */
  drawLeafTexts(plan: ProjectData, texts: TextLayer, taken: TakenSpace, bold: boolean): PlanformText[] {
    const { frame, left } = this;
    const way = -this.side;
    const size = PlanformText.SIZE * texts.pixel;
    const far: PlanformText[] = [];
    for (const { maxX, minX, part } of this.entry.leafs) {
      const x = (minX! + maxX!) / 2 - left;
      const foot = this.band.place({ x, y: way > 0 ? 0 : -DEPTH });
      const record = recordOf(plan, part);
      const anchor = this.matrix.apply(foot);
      record.anchorX = anchor.x;
      record.anchorY = anchor.y;
      record.rotation = frame.layout.bound2d!.rotation;
      const look = { size, bold, rotation: this.rotation, color: PlanformText.INK };
      const text = texts.add(new PlanformText(record, look));
      const away = BESIDE * texts.pixel + text.room.height / 2;
      if (!record.moved) text.moveTo(this.matrix.apply({ x: foot.x, y: foot.y + way * away }));
      taken.settle(text, this.rotation + (way * Math.PI) / 2, true);
      record.offsetX = text.x - anchor.x;
      record.offsetY = text.y - anchor.y;
      // In line with its leaf it needs no line to it.
      const aside = Point2DUtil.rotate({ x: text.x - anchor.x, y: text.y - anchor.y }, -this.rotation).x;
      if (Math.abs(aside) > (maxX! - minX!) / 2) far.push(text);
    }
    return far;
  }
}

/** The angle in the room at the next post that turns, in degrees; 180 without one. */
function turnAt(frame: PartFrameData, way: 'rigupLeft' | 'rigupRight'): number {
  const passed = new Set<Module>();
  for (let part = frame[way]; part && !passed.has(part); part = part[way]) {
    passed.add(part);
    if (isPart(part, PartCode.CORNER) && part.angle !== 180) return part.angle;
  }
  return 180;
}

function recordOf(plan: ProjectData, { id, label }: LeafEntry['part']): PartTextPlanformLeafData {
  const known = plan.planformLeafTexts.get(id);
  const record = known ?? new PartTextPlanformLeafData({ partID: id, label });
  if (!known) plan.planformLeafTexts.set(id, record);
  // A leaf that was called otherwise takes its name along.
  if ([PlanformText.BLANK, record.leafLabel].includes(record.label)) record.label = label;
  record.leafLabel = label;
  return record;
}
