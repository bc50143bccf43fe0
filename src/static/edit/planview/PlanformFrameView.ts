import { PartTextPlanformLeafData } from '@edit/document/parts/PartTextPlanformLeafData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { Figure } from './Figure';
import { PlanformBand } from './PlanformBand';
import { isFolding, PlanformFanView } from './PlanformFanView';
import { type FrameEntry, type LeafEntry, PlanformLayoutUtil } from './PlanformLayoutUtil';
import { PlanformStickView } from './PlanformStickView';
import { PlanformText } from './PlanformText';
import type { TakenSpace } from './TakenSpace';

const { PLANFORM_FILL_COLOR, PLANFORM_FRAME_HEIGHT: DEPTH, PLANFORM_LINE_COLOR: INK } = DesignConsts;
const JAMB = 0.3 * DEPTH;
/** Folding panels leave room between the two stacks. */
const FOLDED = 0.9;
/** From the top of a frame's drawing to its leaves' names: beyond its ruler, or two of them in a run of frames. */
const ABOVE = { alone: 250, joined: 500 };

/** A frame as seen from above, in coordinates of its band: its ends, mullions and the sashes that open. */
export class PlanformFrameView extends Figure {
  readonly frame: PartFrameData;
  readonly band: PlanformBand;
  readonly fans: PlanformFanView[] = [];
  private readonly left: number;

  constructor(private readonly entry: FrameEntry) {
    super();
    const frame = (this.frame = entry.part);
    this.left = frame.bounds?.left ?? 0;
    this.band = new PlanformBand(frame.width, frame.arcInfo);
    const { bl, rotation } = frame.layout.bound2d!;
    Object.assign(this, { x: bl.x, y: bl.y, rotation: MathUtil.angleToRadian(rotation) });
    this.drawBand();
    PlanformLayoutUtil.findLeafStickChainList(entry);
    for (const leaf of entry.leafs) this.drawLeaf(leaf);
    for (const stick of entry.sticks) this.add(new PlanformStickView(stick, this.left, this.band));
  }

  /** Highest point of the drawing: sashes may open outward, and a bent frame rises. */
  get top(): number {
    return this.bounds?.top ?? -DEPTH;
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
      Object.assign(new Figure(), { scaleX: FOLDED, x: (1 - FOLDED) * (side - this.left) }),
    );
    for (const fan of leaf.fans) {
      const group = fan.split > openPosition ? second! : first!;
      const holder = isFolding(fan.openMode) ? group : this;
      if (holder !== this && !group.parent) this.add(group);
      this.fans.push(holder.add(new PlanformFanView(fan, leaf, this.left, this.band)));
    }
  }

  /** Names of the leaves that open, in the layer of texts. Each stands alone. */
  drawLeafTexts(plan: ProjectData, texts: Figure, taken: TakenSpace, bold: boolean): PlanformText[] {
    const { frame, left, top } = this;
    const height = top - (frame.rigupLeft || frame.rigupRight ? ABOVE.joined : ABOVE.alone);
    const placed: PlanformText[] = [];
    for (const { maxX, minX, part } of this.entry.leafs) {
      const x = (minX! + maxX!) / 2 - left;
      const foot = this.band.place({ x, y: -DEPTH / 2 });
      const record = recordOf(plan, part);
      const anchor = this.matrix.apply(foot);
      Object.assign(record, { anchorX: anchor.x, anchorY: anchor.y, rotation: frame.layout.bound2d!.rotation });
      const text = texts.add(
        new PlanformText(record, { size: 14, bold, rotation: this.rotation, color: PlanformText.INK }),
      );
      if (!record.moved) Object.assign(text, { ...this.matrix.apply({ x: foot.x, y: height }) });
      taken.settle(text, this.rotation - Math.PI / 2);
      Object.assign(record, { offsetX: text.x - anchor.x, offsetY: text.y - anchor.y });
      placed.push(text);
    }
    return placed;
  }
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
