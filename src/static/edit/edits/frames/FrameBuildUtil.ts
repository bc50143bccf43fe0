import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import type { TemplateSectionData } from '@edit/catalog/templates/bars/TemplateSectionData';
import { positionIndex } from '@edit/catalog/templates/positionIndex';
import { BaseLabel } from '@edit/codes/BaseLabel';
import { asPart, childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { PartSectionSillData } from '@edit/document/frames/PartSectionSillData';
import type { AreaTopData } from '@edit/document/graph/AreaTopData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';

/** Colour by which the 3D model knows the material of window sills. */
const SILL_COLOR = '9999999999999999990';

/** Makes frames. Nothing is entered in the plan. */
export class FrameBuildUtil extends NoInstance {
  /**
   * A frame with its bars, the colours chosen last and the questions of the current series.
   * @param sides of a free shape
   */
  static create(scheme: SchemeFrameData, sides?: number): PartFrameData {
    const { bom, brand, scData } = DWConfig.instance;
    const frame = asPart(PartUtil.createData(scheme.part!, true, sides), PartCode.FRAME);
    const { frameA, frameB } = scData.color;
    if (frameA && bom.data?.materialsA?.some(({ id }) => id === frameA.id)) frame.colors.a = frameA;
    if (frameB && bom.data?.materialsB?.some(({ id }) => id === frameB.id)) frame.colors.b = frameB;
    frame.brandAttached = brand.data;
    frame.bale = StaticsUtil.createNumber(StaticsUtil.retrieveBaleLabel(frame)!);
    OrderOptionUtil.createOptions(bom.data, frame);
    for (const bar of barsOf(frame)) bar.colorHost = frame;
    return frame;
  }

  /** Lets each bar know the neighbours that it meets at its ends. */
  static joinBars(frame: PartFrameData): void {
    // The pieces of the sill know theirs from the start.
    const bars = barsOf(frame).filter(({ code }) => code !== PartCode.SECTION_SILL);
    const free = frame.template?.shape === 'free';
    for (const bar of bars) {
      const template = bar.template as TemplateSectionData | null;
      for (const [key, step] of [
        ['lapA', -1],
        ['lapB', 1],
      ] as const) {
        const lap = bar[key];
        const named = template?.[key];
        if (!lap) continue;
        if (free) {
          // All sides of a free shape share one template, so that only their order tells the neighbours.
          const place = `K_${(bar.index + step + frame.numEdges) % frame.numEdges}`;
          lap.part = PartUtil.retrieveSection(bars, bar.number, place);
        } else if (named?.number && named.position)
          lap.part = PartUtil.retrieveSection(bars, named.number, named.position);
      }
    }
  }

  /** Puts the frame and all that lies on its sides onto the area. */
  static place(frame: PartFrameData, area: AreaTopData): void {
    frame.area = area;
    for (const part of frame.children) {
      if (isPart(part, PartUtil.AREA_PARTS)) part.area = area;
      else if (isPart(part, PartUtil.PLACED_BARS, PartCode.METAL_FRAME)) part.edge = area.edges[part.index] ?? null;
    }
  }

  /**
   * The window sill that the 3D model shows around a frame: a mitred ring, and with four sides two more pieces at the
   * left and right, which end square.
   */
  static addSills(frame: PartFrameData, area: AreaTopData): void {
    const bars = PartUtil.retrieveFrameInFrame(frame);
    const ring = bars.map((bar, i) =>
      createSill(frame, 'SILL_A', bar.position ? positionIndex(bar.position) : i, ['45A', '45A']),
    );
    ring.forEach((piece, i) => {
      piece.lapA!.part = ring.at(i - 1)!;
      piece.lapB!.part = ring[(i + 1) % ring.length]!;
    });
    if (area.edges.length !== 4) return;
    createSill(frame, 'SILL_B', 0, ['90A', '45A']).lapB!.part = ring[1] ?? null;
    createSill(frame, 'SILL_B', 2, ['45A', '90A']).lapA!.part = ring[1] ?? null;
  }
}

function barsOf(frame: PartFrameData): PartPositionData[] {
  return childrenOf(frame, PartUtil.PLACED_BARS);
}

function createSill(
  frame: PartFrameData,
  number: string,
  index: number,
  [start, end]: readonly [string, string],
): PartSectionSillData {
  const lap = (type: string): object => ({ type, line: BaseLabel.XQS, number: 'WS' });
  const sill = new PartSectionSillData({
    code: PartCode.SECTION_SILL,
    label: '窗沿主料',
    number,
    position: `WS_${index}`,
    joinBudget: false,
    colors: { aID: SILL_COLOR, bID: SILL_COLOR },
    schemeID: '0',
    schemeType: 'sill',
    lapA: lap(start),
    lapB: lap(end),
  });
  sill.bale = frame.bale;
  sill.parent = frame;
  return sill;
}
