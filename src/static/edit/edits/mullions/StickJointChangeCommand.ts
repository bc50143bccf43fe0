import type { TemplateStickData } from '@edit/catalog/templates/TemplateStickData';
import { BaseLabel } from '@edit/codes/BaseLabel';
import { isPart } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { PartCode } from '@edit/codes/PartCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { EdgeChangeUtil } from '@edit/document/graph/EdgeChangeUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeLapUtil } from '@edit/document/graph/EdgeLapUtil';
import type { VertexData } from '@edit/document/graph/VertexData';
import type { LapData } from '@edit/document/parts/LapData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { ModuleMoveUtil } from '../frames/ModuleMoveUtil';
import { BreakedEdgeDragCommand } from './BreakedEdgeDragCommand';
import { type BarEdge, FrameBarUtil } from './FrameBarUtil';
import { LapSlideUtil } from './LapSlideUtil';
import { replaceSides } from './replaceSides';

const { DIRECT_T, DIRECT_D, DIVIDE_L, DIVIDE_R, DIRECT_L, DIRECT_R } = LapTypeStick;
const { XQS, XZZ } = BaseLabel;

/** The two pieces of a frame bar that a mullion cuts through: along the edge, left comes first. */
type Pieces = readonly [left: BarEdge, right: BarEdge];

/** How the two pieces of a bar are cut where they meet the mullion. */
interface NearLap {
  readonly type: string;
  readonly line: string;
}

interface JointOptions {
  /** Has the design drawn anew; by default it is. */
  readonly update?: boolean;
  /** The bar is made whole only to be cut again, or is being cut again: nothing moves. */
  readonly passing?: boolean;
}

/**
 * Changes how a mullion's end meets the frame. With "90A" the frame's bar runs through; every other type cuts it in two
 * edges that meet at the mullion's end, each with bars of its own.
 */
export class StickJointChangeCommand extends DWCommand {
  private readonly update: boolean;
  private readonly passing: boolean;

  /**
   * @param lap of the main bar of a mullion
   * @param type a `LapTypeStick` other than the present one
   */
  constructor(
    readonly lap: LapData,
    readonly type: string,
    { update = true, passing = false }: JointOptions = {},
  ) {
    super();
    this.update = update;
    this.passing = passing;
  }

  override get available(): boolean {
    return this.end !== null && this.area !== null;
  }

  private get section(): PartSectionData | null {
    return this.lap.host;
  }

  /** Where the mullion ends. */
  private get end(): VertexData | null {
    const edge = this.section?.edge;
    return (this.lap.start ? edge?.p1 : edge?.p2) ?? null;
  }

  private get area(): AreaData | null {
    return this.section?.frame?.area ?? null;
  }

  override processExecute(): void {
    const { lap, type } = this;
    const end = this.end!;
    const frame = this.area!.frame!;
    const before = frame.bounds!.clone();
    const stepped = end.dragSplit;
    if (stepped) this.closeStep(end);
    // A new mullion has the type that its design names, and the bar may still be whole.
    const pieces = this.findPieces(end);
    const bent = type === DIRECT_T && pieces !== null && FrameBarUtil.isBent(pieces[0].edge, pieces[1].edge);
    let met: PartSectionData | null = null;
    if (type === DIRECT_T) met = pieces ? this.join(pieces) : this.retrieveThrough(end);
    else {
      const cut = pieces ?? this.cut(end);
      if (pieces) this.cutAnew(pieces);
      if (cut) met = this.choose(cut);
    }
    lap.type = type;
    lap.line = this.retrieveLine();
    lap.part = met;
    if (!this.passing) LapSlideUtil.fitArcs(this.plan!);
    if ((bent || stepped) && !this.passing) {
      this.checkRoom(end);
      ModuleMoveUtil.followSides(frame, before);
    }
    if (this.update) this.logics.project.updateDesign();
  }

  /** A piece that was dragged away from the mullion's end comes back into line with the other one. */
  private closeStep(end: VertexData): void {
    for (const edge of this.area!.edges) {
      const away = [edge.p1, edge.p2].find((vertex) => vertex?.breaked === end);
      if (!away || !EdgeLapUtil.findStickEdgesBreakThisEdge(edge).length) continue;
      const stick = this.section!.edge!;
      new BreakedEdgeDragCommand(edge, stick, end.x - away.x, end.y - away.y, false).execute();
      return;
    }
  }

  private findPieces(end: VertexData): Pieces | null {
    const { edges } = this.area!;
    const [left, right] = [edges.find(({ p2 }) => p2 === end), edges.find(({ p1 }) => p1 === end)];
    return left && right ? [FrameBarUtil.of(left), FrameBarUtil.of(right)] : null;
  }

  // --- the bar is cut ---

  /** None where the mullion ends on no frame bar, or in a corner: there is nothing to cut. */
  private cut(end: VertexData): Pieces | null {
    const area = this.area!;
    const through = end.lapEdge?.superEdge;
    if (!through || !area.edges.includes(through) || through.p1 === end || through.p2 === end) return null;
    const whole = FrameBarUtil.of(through);
    const pieces = [
      this.createPiece(whole, through.p1, end),
      this.createPiece(whole, end, through.p2),
    ] as const satisfies Pieces;
    whole.bars.forEach((bar, i) => {
      FrameBarUtil.copyLap(bar.lapA, pieces[0].bars[i]!.lapA);
      FrameBarUtil.copyLap(bar.lapB, pieces[1].bars[i]!.lapB);
    });
    this.cutBars(pieces, false);
    this.replace([whole], pieces);
    return pieces;
  }

  private createPiece(whole: BarEdge, p1: VertexData | null, p2: VertexData | null): BarEdge {
    const edge = FrameBarUtil.createStretch(whole.edge, p1, p2, { breaked: true });
    return FrameBarUtil.createBars(whole.bars, edge);
  }

  /** The pieces stay, and only their ends at the mullion change. */
  private cutAnew(pieces: Pieces): void {
    this.cutBars(pieces, true);
    this.end!.lapEdge = this.chooseEdge(pieces);
  }

  /** @param anew the pieces have been there before: then accessories are mitred like their main bar */
  private cutBars([left, right]: Pieces, anew: boolean): void {
    const part = this.section;
    const { wiringL, wiringR } = this.retrieveWiring();
    for (const bar of left.bars)
      FrameBarUtil.setLap(bar.lapB, { ...this.cutOf(bar, DIVIDE_L, anew, wiringL, [XQS, XZZ]), part });
    for (const bar of right.bars)
      FrameBarUtil.setLap(bar.lapA, { ...this.cutOf(bar, DIVIDE_R, anew, wiringR, [XZZ, XQS]), part });
  }

  /** @param lines for the types "90L" and "90R" */
  private cutOf(
    bar: PartSectionData,
    mitred: string,
    anew: boolean,
    wiring: string,
    [ofLeft, ofRight]: readonly [string, string],
  ): NearLap {
    const { type } = this;
    if (type === mitred && (anew || isPart(bar, PartCode.SECTION_FRAME))) return { type: '45A', line: XQS };
    const line = type === DIRECT_L ? ofLeft : type === DIRECT_R ? ofRight : wiring;
    return { type: DIRECT_T, line };
  }

  /** Seen from the other end of the mullion, left and right change places. */
  private retrieveWiring(): { wiringL: string; wiringR: string } {
    const template = this.section?.parent?.template as TemplateStickData | null | undefined;
    const { wiringL = XQS, wiringR = XQS } = template ?? {};
    return this.lap.start ? { wiringL: wiringR, wiringR: wiringL } : { wiringL, wiringR };
  }

  // --- the bar is whole again ---

  private join(pieces: Pieces): PartSectionData | null {
    const [left, right] = pieces;
    const edge = FrameBarUtil.createWhole(left.edge, right.edge);
    // The pieces may have been dragged out of line.
    if (!this.passing) LapSlideUtil.settle(edge, [left.edge, right.edge]);
    const fuller = left.bars.length > right.bars.length ? left : right;
    const whole = FrameBarUtil.createBars(fuller.bars, edge);
    whole.bars.forEach((bar, i) => {
      // The outer ends keep their joints: there may be another cut.
      FrameBarUtil.copyLap((left.bars[i] ?? left.bars[0])?.lapA, bar.lapA);
      FrameBarUtil.copyLap((right.bars[i] ?? right.bars[0])?.lapB, bar.lapB);
    });
    this.replace(pieces, [whole]);
    return FrameBarUtil.mainOf(whole);
  }

  /** A side that comes into line may run into what stood beside it. */
  private checkRoom({ lapEdge, leftEdge, rightEdge }: VertexData): void {
    const area = this.area!;
    const moved = leftEdge && rightEdge ? [leftEdge, rightEdge] : [lapEdge!];
    const others = AreaUtil.retrieveTopEdgesInFrame(area.frame!).filter((edge) => !moved.includes(edge));
    const fits =
      LapSlideUtil.isSound(area) && moved.every(({ geom }) => !EdgeChangeUtil.calculateIntersect(others, geom));
    if (!fits) throw new RefusedError('尺寸超出了限制范围！');
  }

  private retrieveThrough(end: VertexData): PartSectionData | null {
    return PartUtil.retrieveSectionMainByEdge(end.lapEdge, 0, { superParts: true });
  }

  // --- both ways ---

  private replace(old: readonly BarEdge[], now: readonly [BarEdge] | Pieces): void {
    const end = this.end!;
    const isRightFirst = this.type === DIVIDE_R || this.type === DIRECT_R;
    replaceSides(this.plan!, this.area!, old, now, isRightFirst ? [...now].reverse() : now);
    const isCut = now.length === 2;
    end.leftEdge = isCut ? now[0].edge : null;
    end.rightEdge = isCut ? now[1].edge : null;
    end.lapEdge = isCut ? this.chooseEdge(now) : now[0].edge;
  }

  /** The edge that carries the mullion's end. */
  private chooseEdge([left, right]: Pieces): EdgeData | null {
    return this.type === DIVIDE_L ? left.edge : this.type === DIVIDE_R ? right.edge : null;
  }

  /** The bar that the mullion meets. */
  private choose([left, right]: Pieces): PartSectionData | null {
    if (this.type === DIRECT_D) return null;
    return FrameBarUtil.mainOf(this.type === DIVIDE_L || this.type === DIRECT_L ? left : right);
  }

  /** Where the mullion itself is cut off: into the rebate of a bar that runs through, else at its outer line. */
  private retrieveLine(): string {
    const { lap, type } = this;
    const runsThrough = type === DIRECT_T || type === DIRECT_L || type === DIRECT_R;
    return runsThrough ? (lap.template?.line ?? BaseLabel.XCR) : XQS;
  }
}
