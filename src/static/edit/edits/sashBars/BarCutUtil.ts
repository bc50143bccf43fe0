import { childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import type { VertexData } from '@edit/document/graph/VertexData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { type BarEdge, FrameBarUtil } from '../mullions/FrameBarUtil';

/** The two pieces that a cut leaves, and what they are cut from: whole bars, or pieces of an earlier cut. */
export interface BarCut {
  readonly former: readonly PartPositionData[];
  readonly left: BarEdge;
  readonly right: BarEdge;
}

/**
 * Cuts the bars of a sash where a mullion inside it ends on them, and joins them again. The whole bars stay in the plan;
 * their pieces hang below them and lie on pieces of their edge.
 */
export class BarCutUtil extends NoInstance {
  /**
   * Cuts bars that lie on one edge. Their joints at the new ends are up to the caller.
   * @param splitType what lies on the pieces of the edge, see `EdgeData`
   */
  static cut(bars: readonly PartPositionData[], at: VertexData, splitType: number): BarCut | null {
    if (!bars.length) return null;
    const former = bars.map((bar) => pieceAt(bar, at));
    const { p1, p2 } = former[0]!.edge!;
    if (former[0] !== bars[0]) removePieces(former);
    return {
      former,
      left: createPieces(bars, former, { p1, p2: at, splitType }),
      right: createPieces(bars, former, { p1: at, p2, splitType }),
    };
  }

  /** Joins again what was cut at a vertex in the bars of a sash. */
  static join(fan: PartFanData, at: VertexData): void {
    const cuts = new Map<EdgeData, { whole: PartPositionData; left: PartPositionData; right: PartPositionData }[]>();
    for (const whole of BarCutUtil.barsOf(fan)) {
      const pieces = BarCutUtil.piecesOf(whole);
      const left = pieces.find(({ edge }) => edge?.p2 === at);
      const right = pieces.find(({ edge }) => edge?.p1 === at);
      if (left && right) cuts.set(left.edge!, [...(cuts.get(left.edge!) ?? []), { whole, left, right }]);
    }
    for (const bars of cuts.values()) {
      const [{ left, right, whole }] = bars as [(typeof bars)[0]];
      const { p1, splitType } = left.edge!;
      const { p2 } = right.edge!;
      const last = BarCutUtil.piecesOf(whole).length === 2;
      const lefts = bars.map((bar) => bar.left);
      removePieces(lefts);
      removePieces(bars.map((bar) => bar.right));
      if (last) continue; // whole again
      const wholes = bars.map((bar) => bar.whole);
      const joined = createPieces(wholes, lefts, { p1, p2, splitType });
      joined.bars.forEach((piece, i) => FrameBarUtil.copyLap(bars[i]!.right.lapB, piece.lapB));
    }
  }

  /** The whole bars of a sash, those of its mullions included. */
  static barsOf(fan: PartFanData): PartPositionData[] {
    const holders: readonly PartData[] = [fan, ...childrenOf(fan, PartCode.STICK_FAN)];
    return holders.flatMap((holder) => childrenOf(holder, PartUtil.PLACED_BARS));
  }

  /** None of a bar in one piece. */
  static piecesOf(bar: PartPositionData): PartPositionData[] {
    return childrenOf(bar, PartUtil.PLACED_BARS).filter(({ isself }) => isself);
  }

  /** Takes the pieces of a sash's sides out of the plan, before the sash itself goes. */
  static removeEdges(fan: PartFanData): void {
    for (const { splitsSecAcc, splitsSecFan } of fan.area?.edges ?? [])
      for (const piece of [...(splitsSecFan ?? []), ...(splitsSecAcc ?? [])]) {
        const bars: readonly PartData[] = piece.parts;
        // Sashes on other tracks may be divided, too.
        if (bars.every((bar) => isPart(bar, PartUtil.PLACED_BARS) && bar.fan === fan)) EdgeUtil.removeData(piece);
      }
  }
}

/** What of the bar lies at a vertex: the bar itself, unless it was cut before. */
function pieceAt(bar: PartPositionData, at: VertexData): PartPositionData {
  const pieces = BarCutUtil.piecesOf(bar);
  return pieces.find(({ edge }) => edge && EdgeUtil.containsVertex(edge, at)) ?? bar;
}

/**
 * Enters new pieces of whole bars in the plan, on a piece of their edge.
 * @param like what they take their joints and the user's choices from; pieces among them must have left the plan
 */
function createPieces(
  wholes: readonly PartPositionData[],
  like: readonly PartPositionData[],
  { p1, p2, splitType }: Pick<EdgeData, 'p1' | 'p2' | 'splitType'>,
): BarEdge {
  const along = wholes[0]!.edge!;
  const edge = FrameBarUtil.createStretch(along, p1, p2, { split: 0, splitType, index: along.index });
  edge.parent = along;
  EdgeUtil.registData(edge);
  const pieces = FrameBarUtil.createBars(like, edge, (bar) => wholes[like.indexOf(bar)]!);
  pieces.bars.forEach((piece, i) => {
    piece.track = wholes[i]!.track;
    for (const key of ['lapA', 'lapB'] as const) FrameBarUtil.copyLap(like[i]![key], piece[key]);
    PartUtil.createView(piece);
    PartUtil.registData(piece);
  });
  return pieces;
}

/** With the piece of the edge that they share. */
function removePieces(pieces: readonly PartPositionData[]): void {
  const edge = pieces[0]?.edge;
  for (const piece of pieces) PartUtil.removeData(piece);
  if (edge) EdgeUtil.removeData(edge);
}
