import { GlassHoleUtil } from '@edit/calculation/follow/GlassHoleUtil';
import { TextPlaceUtil } from '@edit/calculation/follow/TextPlaceUtil';
import { asPart, childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import type { AreaStickFanData } from '@edit/document/sashBars/AreaStickFanData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { PointLike } from '@edit/geometry/plane/Point';
import { GlassSchemeUtil } from '../fills/GlassSchemeUtil';

/** A hole with the place of its centre on the sketch, which stays when its pane becomes another one. */
export type Drilled = readonly [hole: PartGlassHoleData, center: PointLike];

/** The panes into which mullions inside a sash divide its fill. The whole fill stays in the plan, with the panes below it. */
export class PaneUtil extends NoInstance {
  /** Puts a fill like the old one into each area. Only a pane gives way to them, the whole fill stays. */
  static divide(old: PartFillData, fan: PartFanData, areas: readonly AreaStickFanData[]): void {
    const holes = takeHoles([old]);
    const whole = PartUtil.retrieveFillInFan(fan)!;
    if (old !== whole) PartUtil.removeData(old);
    for (const area of areas) PaneUtil.create(old, whole, area, holes);
  }

  /** @param area none where nothing divides the sash any more: then the whole fill is its only pane again */
  static join(panes: readonly PartFillData[], fan: PartFanData, area: AreaStickFanData | null): void {
    const holes = takeHoles(panes);
    const whole = PartUtil.retrieveFillInFan(fan);
    for (const pane of panes) PartUtil.removeData(pane);
    if (!whole || !panes.length) return;
    if (area) PaneUtil.create(panes[0]!, whole, area, holes);
    else PaneUtil.addHoles(whole, holes);
  }

  /** The drawing names the whole fill once, beside the mullions. */
  static placeName(fan: PartFanData): void {
    const whole = PartUtil.retrieveFillInFan(fan);
    for (const text of (whole && OpenPlan.data?.glassTexts.find('glassID', whole.id)) ?? [])
      TextPlaceUtil.placeGlass(text);
  }

  /** The panes of a fill; none of one in a single piece. */
  static panesOf(fill: PartFillData | null): PartFillData[] {
    return childrenOf(fill, PartUtil.FILLS);
  }

  /** Gives a fill what the user has chosen for another one. */
  static copy(from: PartFillData, to: PartFillData): void {
    to.visible = from.visible;
    to.cancle = from.cancle;
    if (!isPart(from, PartCode.GLASS) || !isPart(to, PartCode.GLASS)) {
      to.profile = from.profile;
      to.label = from.label;
      return;
    }
    if (from.glass && to.temGlass) GlassSchemeUtil.applyTo(to, from.glass);
    to.technics = from.technics;
    for (const layer of to.layers ?? [])
      layer.profile = from.layers?.find(({ index }) => index === layer.index)?.profile ?? layer.profile;
  }

  /** Gives a pane of glass the make-up that its design presets. */
  static reset(fill: PartFillData): void {
    const preset = isPart(fill, PartCode.GLASS) && fill.temGlass?.glassDefault;
    if (preset) GlassSchemeUtil.applyTo(fill, preset);
  }

  static holesOf(fill: PartFillData): Drilled[] {
    if (!isPart(fill, PartCode.GLASS)) return [];
    return fill.holeInfo.map((hole) => [hole, GlassHoleUtil.center(fill, hole)]);
  }

  /** Drills those that lie in it, beside the ones that it has. */
  static addHoles(fill: PartFillData | null, holes: readonly Drilled[]): void {
    if (!holes.length || !isPart(fill, PartCode.GLASS)) return;
    const all = [...PaneUtil.holesOf(fill), ...holes];
    fill.holeInfo = all.map(([hole]) => {
      const own = new PartGlassHoleData(fill);
      own.init({ ...hole.toObject() });
      return own;
    });
    GlassHoleUtil.share(
      fill,
      all.map(([, center]) => center),
    );
  }

  private static create(
    like: PartFillData,
    whole: PartFillData,
    area: AreaStickFanData,
    holes: readonly Drilled[],
  ): void {
    const pane = asPart(like.template ? PartUtil.createData(like.template, false) : like.clone(), PartUtil.FILLS);
    pane.parent = whole;
    pane.area = area;
    PaneUtil.copy(like, pane);
    PartUtil.createView(pane);
    PartUtil.registData(pane);
    PaneUtil.addHoles(pane, holes);
  }
}

function takeHoles(fills: readonly PartFillData[]): Drilled[] {
  return fills.flatMap((fill) => {
    const holes = PaneUtil.holesOf(fill);
    if (holes.length) (fill as PartGlassData).holeInfo = [];
    return holes;
  });
}
