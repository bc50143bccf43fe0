import type { ProfileMetalPackData } from '@edit/catalog/materials/ProfileMetalPackData';
import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { FanType } from '@edit/codes/FanType';
import { childrenOf, isPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { GlassUtil } from '../fills/GlassUtil';
import type { LayerData } from '../fills/LayerData';
import type { PartFrameData } from '../frames/PartFrameData';
import { VertexUtil } from '../graph/VertexUtil';
import type { PartMetalFanData } from '../hardware/PartMetalFanData';
import type { PartFanData } from '../leaves/PartFanData';
import type { PartLeafData } from '../leaves/PartLeafData';
import { PartUtil } from '../parts/PartUtil';
import { planOf } from '../profiles/inPlan';
import { HoleDescUtil } from './HoleDescUtil';

/** Counts and areas, in m², by their key in the record. */
const TOTALS = [
  ...(['numCornersAttach', 'numLeafActives', 'acreageLeafActives', 'numLeafBrights', 'acreageLeafBrights'] as const),
  ...(['numLeafBrightsExcCel', 'numFanGlasses', 'numFanYarns', 'numFanGauzes'] as const),
] as const;

/** What the frame contains, each text once. */
const LISTS = [
  ...(['labelsLeafActive', 'namesFanGlass', 'namesFanYarn', 'labelsFanGlass', 'labelsGlassDefault'] as const),
  ...(['labelsGlassName', 'labelsTechnics', 'memosTechnics', 'memosGlass', 'labelsGlassTop'] as const),
  ...(['labelsGlassMiddle', 'labelsGlassBottom', 'labelsFanYarn', 'descsGlassHole', 'labelsMetalTotal'] as const),
  ...(['labelsMetalAll', 'labelsMetalGlass', 'labelsMetalYarn', 'labelsMetalGauze', 'labelsMetalColorAll'] as const),
  ...(['labelsMetalColorGlass', 'labelsMetalColorYarn', 'labelsMetalColorGauze', 'labelsMetalPack'] as const),
  ...(['labelsMetalOffsetGround', 'descsMetalReal', 'descsMetalBase'] as const),
] as const;

export type TotalKey = (typeof TOTALS)[number];
export type ListKey = (typeof LISTS)[number];

/** What is collected on the way through a frame. */
type Collected = Record<TotalKey, number> &
  Record<ListKey | 'labelsFanGauze', Set<unknown>> & {
    readonly infosMetalAll: JsonMap[];
    readonly infosGlassRail: JsonMap[];
  };

/** Stands for no hardware, and for no processing, in the catalog. */
const NOTHING = '000';

const mm = (value: number): number => MathUtil.float(value, 2);

/**
 * The record of a frame that goes with every plan, order and quotation. Servers and print templates know its keys and
 * the wording of its texts.
 */
export class FrameInfoUtil extends NoInstance {
  /**
   * @param options.sizes without them the record keeps the width, height and area that it has
   * @param options.collect with all that the frame contains
   */
  static exportInfo(
    frame: PartFrameData,
    record: JsonMap,
    { sizes = true, collect = true }: { sizes?: boolean; collect?: boolean } = {},
  ): void {
    record.type = 'frame';
    record.passValidate = frame.passValidate;
    if (sizes) {
      record.width = mm(planOf(frame)?.holeThickness ?? 0); // of the wall: the frame's own is the length
      record.length = mm(frame.width);
      record.height = mm(frame.height);
      record.acreage = MathUtil.float(frame.acreage, 4);
      record.accurateAcreage = MathUtil.float(frame.accurateAcreage, 4);
    }
    const { brand, brandAttached, bom, product, colors } = frame;
    Object.assign(record, {
      bale: frame.bale,
      partID: frame.id,
      brandID: brand?.id,
      brandName: brand?.label,
      brandAttachedID: brandAttached?.id,
      brandAttachedName: brandAttached?.label,
      seriesID: bom?.id,
      seriesName: bom?.label,
      productID: product?.id,
      productName: product?.label,
      multiColor: frame.multiColor,
      colorIDs: colors.ids,
      colorLabel: colors.lables,
      frameLabel: frame.scheme?.label ?? frame.label,
    });
    if (colors.z) {
      record.colorZ_id = colors.z.id;
      record.colorZ_name = colors.z.label;
    }
    FrameInfoUtil.exportRuler(frame, record);
    if (collect) FrameInfoUtil.collectInfos(frame, record);
  }

  /** Widths of the columns and heights of the rows that mullions make. */
  static exportRuler({ area }: PartFrameData, record: JsonMap): void {
    const vertexes = area ? VertexUtil.retrieveVerticesInArea(area, false) : [];
    const steps = (places: readonly number[]): string => {
      const sorted = [...new Set(places)].sort((a, b) => a - b);
      return sorted
        .slice(1)
        .map((place, i) => MathUtil.float(place - sorted[i]!, 3)) // as exact as the corners; the rest is noise
        .join();
    };
    record.segmentsHorizontal = steps(vertexes.map(({ x }) => x));
    record.segmentsVertical = steps(vertexes.map(({ y }) => y));
  }

  static collectInfos(frame: PartFrameData, record: JsonMap): void {
    const infos = { infosMetalAll: [], infosGlassRail: [], labelsFanGauze: new Set() } as unknown as Collected;
    for (const key of TOTALS) infos[key] = 0;
    for (const key of LISTS) infos[key] = new Set();
    const { rigupLeft, rigupRight, rigupTop, rigupBottom } = frame;
    const joined = [rigupLeft, rigupRight, rigupTop, rigupBottom];
    infos.numCornersAttach = joined.filter((part) => isPart(part, PartCode.CORNER)).length;
    for (const leaf of childrenOf(frame, PartCode.LEAF)) {
      FrameInfoUtil.collectLeaf(leaf, infos);
      for (const fan of childrenOf(leaf, PartCode.FAN)) {
        FrameInfoUtil.collectFan(fan, leaf, infos);
        for (const metal of childrenOf(fan, PartCode.METAL_FAN)) FrameInfoUtil.collectMetal(metal, fan, infos);
      }
    }
    for (const key of TOTALS) record[key] = MathUtil.float(infos[key], 4);
    for (const key of LISTS) record[key] = [...infos[key]];
    record.infosMetalAll = infos.infosMetalAll;
    // Few windows have these.
    if (infos.labelsFanGauze.size) record.labelsFanGauze = [...infos.labelsFanGauze];
    if (infos.infosGlassRail.length) record.infosGlassRail = infos.infosGlassRail;
  }

  private static collectLeaf(leaf: PartLeafData, infos: Collected): void {
    const acreage = leaf.area?.acreage ?? 0;
    if (leaf.type === LeafType.ACTIVE) {
      infos.numLeafActives++;
      infos.acreageLeafActives += acreage;
      infos.labelsLeafActive.add(leaf.label);
      return;
    }
    infos.numLeafBrights++;
    infos.acreageLeafBrights += acreage;
    const [first] = PartUtil.retrieveFansByLeaf(leaf);
    const fill = first && PartUtil.retrieveFillInFan(first);
    if (fill && !fill.cancle) infos.numLeafBrightsExcCel++;
  }

  private static collectFan(fan: PartFanData, leaf: PartLeafData, infos: Collected): void {
    if (fan.type === FanType.GLASS || fan.type === FanType.BRIGHT) FrameInfoUtil.collectGlass(fan, leaf, infos);
    else if (fan.type === FanType.YARN) FrameInfoUtil.collectYarn(fan, infos);
    else if (fan.type === FanType.GAUZE) {
      infos.numFanGauzes++;
      FrameInfoUtil.collectFills(fan, infos.labelsFanGauze);
    }
  }

  private static collectGlass(fan: PartFanData, leaf: PartLeafData, infos: Collected): void {
    if (leaf.type === LeafType.ACTIVE) {
      infos.numFanGlasses++;
      infos.namesFanGlass.add(fan.label);
    }
    const [fill] = childrenOf(fan, PartCode.GLASS);
    if (fan.fillRails?.length) {
      const preset = fill?.temGlass?.glassDefault;
      for (const rail of fan.fillRails) {
        if (!rail.glass) continue;
        FrameInfoUtil.collectLayer(rail.layers, infos);
        const label = GlassUtil.createGlassLabel(rail);
        infos.labelsFanGlass.add(label);
        infos.infosGlassRail.push({ bale: fan.bale, index: rail.index, label }); // they may differ, and have the same size
        if (preset) infos.labelsGlassDefault.add(preset.label);
        if (rail.profile) infos.labelsGlassName.add(rail.profile.label);
        if (rail.technics && rail.technics.number !== NOTHING) infos.labelsTechnics.add(rail.technics.label);
      }
    } else if (fill) {
      FrameInfoUtil.collectLayer(fill.layers, infos);
      infos.labelsFanGlass.add(GlassUtil.createGlassLabel(fill));
      infos.labelsGlassDefault.add(GlassUtil.retrieveDefaultLabel(fill));
      if (fill.profile) infos.labelsGlassName.add(fill.profile.label);
      if (fill.technics) {
        infos.labelsTechnics.add(fill.technics.label);
        infos.memosTechnics.add(fill.technics.memo);
      }
    }
    // Mullions inside the sash leave each pane its own holes.
    const holes = [fill, ...childrenOf(fill, PartCode.GLASS)].flatMap((glass) => glass?.holeInfo ?? []);
    holes.forEach((hole, i) => infos.descsGlassHole.add(HoleDescUtil.exportDesc(hole, i + 1)));
  }

  /** From the room outward. */
  private static collectLayer(layers: readonly LayerData[] | null, infos: Collected): void {
    (layers ?? []).forEach(({ profile }, i, { length }) => {
      if (!profile) return;
      infos.memosGlass.add(profile.memo);
      const place = i === 0 ? 'Top' : i === length - 1 ? 'Bottom' : 'Middle';
      infos[`labelsGlass${place}`].add(profile.label);
    });
  }

  private static collectYarn(fan: PartFanData, infos: Collected): void {
    infos.numFanYarns++;
    infos.namesFanYarn.add(fan.label);
    FrameInfoUtil.collectFills(fan, infos.labelsFanYarn);
  }

  private static collectFills(fan: PartFanData, labels: Set<unknown>): void {
    const fills = fan.fillRails?.length ? fan.fillRails : [PartUtil.retrieveFillInFan(fan)];
    for (const fill of fills) if (fill?.profile) labels.add(fill.profile.label);
  }

  private static collectMetal(metal: PartMetalFanData, fan: PartFanData, infos: Collected): void {
    if (!metal.joinBudget) return;
    const { profile, layout } = metal;
    const pack = metal.type === 1 ? null : (profile as ProfileMetalPackData | null);
    const item = pack ? pack.metalMain : profile;
    const shown = metal.index !== -1;
    if (pack && shown) infos.labelsMetalPack.add(pack.label);
    if (!item || item.number === NOTHING) return;

    const real = mm(layout.offsetFanBottomInFan);
    const ground = mm(metal.offsetGround);
    infos.infosMetalAll.push({
      partID: metal.id,
      hostBale: metal.frame?.bale,
      bale: metal.bale,
      orient: metal.orient,
      position: metal.position,
      price: profile!.price,
      categoryLabel: metal.label,
      displayMode: shown,
      metalType: metal.partType,
      isPackMain: metal.type - 1,
      packLabel: pack?.label ?? '',
      profileID: item.id,
      profileNumber: item.number,
      profileName: item.label,
      profileTypeID: item.type,
      profileTypeName: item.typeName,
      materialType: item.materialType,
      materialTypeName: item.materialTypeName,
      metalColor: item.metalColor,
      fanLabel: fan.label,
      fanType: fan.type,
      fanOpenMode: fan.openMode,
      fanOpenModeLabel: FanOpenMode.LABLES[fan.openMode],
      offsetCenter: mm(layout.offsetCenter),
      offsetWindowSill: mm(metal.offset),
      offsetGround: ground,
      offsetFanBottom: real,
      offsetSectionTop: mm(layout.offsetBottom),
    });
    infos.labelsMetalTotal.add(item.label);
    if (!shown) return;
    infos.labelsMetalAll.add(item.label);
    infos.labelsMetalColorAll.add(item.metalColor);
    const kind = ({ [FanType.GLASS]: 'Glass', [FanType.YARN]: 'Yarn', [FanType.GAUZE]: 'Gauze' } as const)[fan.type];
    if (kind) {
      infos[`labelsMetal${kind}`].add(item.label);
      infos[`labelsMetalColor${kind}`].add(item.label); // the label here too, as it has always been printed
    }
    infos.labelsMetalOffsetGround.add(ground);
    const side = metal.orient === 0 ? '室内' : '室外-扇底部往上';
    infos.descsMetalReal.add(`${side}${real}`);
    infos.descsMetalBase.add(`${side}${mm(metal.offsetFanBottom)}`);
  }
}
