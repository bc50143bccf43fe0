import type { TemplateFrameData } from '@edit/catalog/templates/TemplateFrameData';
import { FanType } from '@edit/codes/FanType';
import { isPart } from '@edit/codes/kinds';
import { MetalOrient } from '@edit/codes/MetalOrient';
import { PartCode } from '@edit/codes/PartCode';
import { ClassUtil } from '@edit/framework/core/ClassUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import type { PartFrameData } from '../frames/PartFrameData';
import type { AreaData } from '../graph/AreaData';
import { EdgeUtil } from '../graph/EdgeUtil';
import { isArc } from '../graph/kinds';
import type { PartMetalFrameData } from '../hardware/PartMetalFrameData';
import type { PartFanData } from '../leaves/PartFanData';
import type { PartLeafData } from '../leaves/PartLeafData';
import type { PartData } from '../parts/PartData';
import type { PartSectionData } from '../parts/PartSectionData';
import { PartUtil } from '../parts/PartUtil';
import { PlanMemo } from '../plan/PlanMemo';
import { ShapeUtil } from '../profiles/ShapeUtil';
import { RulerData } from './RulerData';

/** Both hardware rulers at once. */
const ALL_METAL_RULERS = 2;
/** Of a series that shows a single height for each leaf. */
const ONE_HEIGHT = 3;

/** Hardware with the place that it is drawn at. */
interface Placed {
  metal: PartMetalFrameData;
  point: PointLike | null;
}

const arcsIn = new PlanMemo('structure', (area: AreaData) => EdgeUtil.retrieveEdgesInArea(area).filter(isArc));

const isShown = (metal: PartMetalFrameData): boolean =>
  metal.visible && metal.index > -1 && metal.orient === MetalOrient.IN;

/** Answers which rulers are shown and how they move. */
export class RulerUtil extends NoInstance {
  /** The axis along which a ruler is moved away from what it measures: level rulers move up and down. */
  static getRulerDirection(ruler: RulerData): 'x' | 'y' {
    const { host } = ruler;
    if (host && 'rulerH' in host) return host.rulerH === ruler ? 'y' : 'x';
    if (isPart(host, PartCode.CORNER)) return host.edge?.direction === 'horizontal' ? 'y' : 'x';
    if (!isPart(host, PartCode.FRAME)) return 'x';
    const { rulerHLv1, rulerHLv2, rulerStickHL, rulerStickHR, rulerComplexH, rulerLeafH } = host;
    const level = [rulerHLv1, rulerStickHL, rulerStickHR, rulerComplexH, rulerLeafH];
    return rulerHLv2 === ruler || level.some((rulers) => rulers.get(ruler.partID) === ruler) ? 'y' : 'x';
  }

  /** Whether a hardware ruler shows while the user hasn't switched it: 0 is the height above the sill, 1 above ground. */
  static getDefaultMetalRulerSetting(type: number): boolean {
    const { metalRulerMode } = DWConfig.instance;
    return metalRulerMode === type || metalRulerMode === ALL_METAL_RULERS;
  }

  /** Whether a size can be typed into the ruler, as far as what it measures decides. */
  static editable(this: void, view: object & { data?: RulerData | null }): boolean {
    const host = view.data?.host;
    if (ClassUtil.getClassName(view) !== 'RulerEdge' || !isPart(host, PartCode.FRAME)) return true;
    const template = host.template as TemplateFrameData | null;
    const round = template?.shape === 'arc' || template?.shape === 'circular'; // the width decides their height
    return template !== null && !(round && host.rulerVLv2 === view.data);
  }

  /** The bars of frame and mullions that are arched. Each gets its ruler when it has none. */
  static findShowRulerArcSectionsInFrame({ area }: PartFrameData): PartSectionData[] {
    return (area ? arcsIn.get(area) : []).flatMap((edge) => {
      const section = PartUtil.retrieveSectionMainByEdge(edge);
      if (!isPart(section, PartCode.SECTION_FRAME) && !isPart(section, PartCode.SECTION_STICK)) return [];
      section.ruler ??= assign(new RulerData(), { drawn: true, host: section });
      return [section];
    });
  }

  /**
   * The hardware that stands for all at its height, from left to right, then upward.
   * @param options.perLeaf one for each height of a leaf; else of the whole frame the one whose ruler is drawn
   * @param options.onlyVisible of hardware that shares a height only that with a ruler to be seen
   * @param options.key what hardware has in common that needs one ruler only
   */
  static findShowRulerMetalsInFrame(
    frame: PartFrameData,
    {
      perLeaf = true,
      onlyVisible = false,
      key = 'offset',
    }: { perLeaf?: boolean; onlyVisible?: boolean; key?: keyof PartMetalFrameData } = {},
  ): PartMetalFrameData[] {
    const { left = 0, top = 0 } = frame.bounds ?? {};
    const away = ({ x, y }: PointLike): number => Point.distance({ x: left, y: top }, { x, y });
    const hasRuler = ({ rulerOffset, rulerOffsetGround }: PartMetalFrameData): boolean =>
      !onlyVisible || rulerOffset.visible || rulerOffsetGround.visible;
    const owners: readonly PartData[] = perLeaf ? PartUtil.retrieveLeafsInFrame(frame) : [frame];
    const found = owners.flatMap((owner) => {
      const groups = new Map<unknown, Placed[]>();
      for (const metal of PartUtil.retrieveMetalsByPart(owner).filter(isShown)) {
        const group = groups.get(metal[key]);
        const placed = { metal, point: ShapeUtil.getShapePointMetal(metal) };
        if (group) group.push(placed);
        else groups.set(metal[key], [placed]);
      }
      return [...groups.values()].map((group) => {
        if (group.length === 1) return group[0];
        const candidates = drawn(group).filter(({ metal }) => hasRuler(metal));
        candidates.sort(({ point: p }, { point: q }) => away(p) - away(q) || p.x - q.x || p.y - q.y);
        return perLeaf ? candidates[0] : candidates.find(({ metal }) => metal.rulerOffset.views.length);
      });
    });
    return drawn(found.filter((placed) => placed !== undefined))
      .sort(({ point: p }, { point: q }) => p.x - q.x || q.y - p.y)
      .map(({ metal }) => metal);
  }

  /** The hardware of a leaf that its ruler lists, from the room outward. */
  static findShowRulerMetalsInLeaf(leaf: PartLeafData): PartMetalFrameData[] {
    return PartUtil.retrieveMetalsByPart(leaf)
      .filter(isShown)
      .sort((a, b) => a.track - b.track || a.index - b.index);
  }

  /** What a sash is called in front of a height: screen, mesh or glass. */
  static getMetalPrefix({ type }: PartFanData): string {
    if (type === FanType.YARN) return '纱';
    return type === FanType.GAUZE ? '防' : '玻';
  }

  /** Heights of the leaf's hardware above the foot of its sash's fill, each once, one a line. */
  static getLeafMetalText(leaf: PartLeafData): string {
    const { displayRulerMetalOffsetFanBottom, rulerMetalAccuracy = 1 } = DWConfig.instance.bom.data ?? {};
    const digits = rulerMetalAccuracy === 1 ? 2 : 0;
    const height = ({ layout }: PartMetalFrameData): string =>
      MathUtil.float(layout.offsetFanBottomInFan, digits).toFixed(digits);
    const metals = RulerUtil.findShowRulerMetalsInLeaf(leaf);
    if (displayRulerMetalOffsetFanBottom === ONE_HEIGHT) return metals[0] ? height(metals[0]) : '';
    const lines = metals.map((metal) => (metal.fan ? RulerUtil.getMetalPrefix(metal.fan) : '') + height(metal));
    return [...new Set(lines)].join('\n');
  }

  /** Leaves whose heights read the same share the first one's ruler. */
  static findShowRulerLeafs(frame: PartFrameData): PartLeafData[] {
    const byText = new Map<string, PartLeafData>();
    for (const leaf of PartUtil.retrieveLeafsInFrame(frame)) {
      const text = RulerUtil.getLeafMetalText(leaf);
      if (!byText.has(text)) byText.set(text, leaf);
    }
    return [...byText.values()];
  }
}

function drawn(group: readonly Placed[]): { metal: PartMetalFrameData; point: PointLike }[] {
  return group.flatMap(({ metal, point }) => (point ? [{ metal, point }] : []));
}
