import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import { AreaCode } from '@edit/codes/AreaCode';
import { FanType } from '@edit/codes/FanType';
import { isPart, type Kinds, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { JsonMap, VO } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { Base64Util } from '@edit/framework/utils/Base64Util';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { MatrixLike } from '@edit/geometry/plane/Matrix';
import { CornerUtil } from '../corners/CornerUtil';
import { FrameUtil } from '../frames/FrameUtil';
import { isDropped } from '../hardware/isDropped';
import type { PartFanData } from '../leaves/PartFanData';
import type { PartData } from '../parts/PartData';
import type { PartImageData } from '../parts/PartImageData';
import type { PartSectionData } from '../parts/PartSectionData';
import { FrameInfoUtil } from './FrameInfoUtil';
import { PlanInfoUtil } from './PlanInfoUtil';
import { PlanOutlines } from './PlanOutlines';
import type { ProjectData } from './ProjectData';

/** Plain values of the plan that its file begins with, by key. */
const HEAD = [
  'install',
  'installDate',
  'number',
  'count',
  'holeWidth',
  'holeHeight',
  'holeThickness',
  'holeAcreage',
  'holeAccurateAcreage',
  'priceVisible',
] as const;
const SILL = ['sillWidth', 'sillHeight', 'isSettedMain', 'packDescLock', 'planformUploaded', 'operation'] as const;

/** Bars whose profile and edge material the file lists, so that the opener can load them. */
const LISTED_BARS: Kinds<PartSectionData> = new Set([
  PartCode.SECTION_BATTEN,
  PartCode.SECTION_FAN,
  PartCode.SECTION_FAN_ACCESS,
  PartCode.SECTION_STICK,
  PartCode.SECTION_STICK_ACCESS,
  PartCode.SECTION_TRANSFER,
  PartCode.SECTION_TRANSFER_ACCESS,
]);

/** Pictures further left or up than this, in mm, are stored at 1. */
const FAR_OFF = -1000;

/** Stands for "no profile" in the catalog. */
const NO_PROFILE = '0';

/** Ids in the order in which they first appear, each once. */
class IDs extends Set<string> {
  override add(id: string | null | undefined): this {
    return id ? super.add(id) : this;
  }

  /** For profiles. */
  addProfile(id: string | null | undefined): void {
    if (id !== NO_PROFILE) this.add(id);
  }
}

interface Labelled extends VO {
  label: string;
}

const raws = (records: readonly VO[]): JsonMap[] => records.map((record) => record.toJSONObject());

/** Stored forms of the records that count. */
function stored<T extends VO>(records: KeyedCollection<T>, counts: (record: T) => unknown = () => true): JsonMap[] {
  return raws(records.toArray().filter(counts));
}

const labelled = ({ label }: Labelled): boolean => Boolean(label);

/** One entry stands bare. */
function oneOrMany(entries: readonly unknown[]): unknown {
  return entries.length === 1 ? entries[0] : entries;
}

/** Writes the plan file and the summaries that travel in it. */
export abstract class PlanExport extends PlanOutlines {
  /** The plan file. Read `DesignReader` beside it: what is written here must be readable there for years. */
  static exportPlan(plan: ProjectData): JsonMap {
    const json: JsonMap = {};
    for (const key of HEAD) json[key] = plan[key];
    json.shape = plan.frameShape;
    for (const key of SILL) json[key] = plan[key];
    const hosts = [...new Set(plan.hosts.map((host) => host.id))];
    if (hosts.length) json.hosts = hosts.join(',');
    for (const key of ['vertexes', 'edges', 'areas'] as const)
      json[key] = oneOrMany([...raws(plan[key].toArray()), ...(plan.unread[key] ?? [])]);
    const parts = plan.parts.toArray().filter((part) => !isDropped(part));
    const write = (part: PartData): JsonMap =>
      isPart(part, PartCode.CORNER) ? CornerUtil.write(part) : part.toJSONObject();
    json.parts = [...parts.map(write), ...(plan.unread.parts ?? [])];
    json.rulerH = plan.rulerH.toJSONObject();
    json.rulerV = plan.rulerV.toJSONObject();
    PlanExport.collectResources(json, plan);
    PlanExport.exportVariables(json, plan);
    PlanExport.exportLayout(json, plan);
    PlanExport.exportInfo(json, plan, plan.onlyHost);
    return json;
  }

  /**
   * What the servers list of the plan. Orders, the cut list and the price sheet carry it too.
   * @param host the frame or corner post that it is about; without one it is the whole plan
   */
  static exportInfo(target: JsonMap, plan: ProjectData | null, host: Module | null): void {
    if (!plan) return;
    target.holeNumber = plan.number;
    target.width = MathUtil.float(plan.holeWidth, 2);
    target.height = MathUtil.float(plan.holeHeight, 2);
    target.acreage = MathUtil.float(plan.holeAcreage, 4);
    target.accurateAcreage = MathUtil.float(plan.holeAccurateAcreage, 4);
    target.wallThickness = MathUtil.float(plan.holeThickness, 2);
    if (host) {
      const frame = isPart(host, PartCode.FRAME) ? host : null;
      const withCorners = frame && DWConfig.instance.setting?.cornerWithFrame;
      const acreage = MathUtil.float(host.acreage, 4);
      target.acreage = target.goods_acreage = withCorners ? FrameUtil.calculageAcreage(frame) : acreage;
      target.goods_accurateAcreage = withCorners
        ? FrameUtil.calculageAcreage(frame, true)
        : frame
          ? MathUtil.float(frame.accurateAcreage, 4)
          : acreage;
    }
    const main = plan.hosts[0] ?? plan.mainFrame;
    // Its own width, height and area replace those of the hole.
    if (host) PlanExport.exportPart(target, host);
    else if (isPart(main, PartCode.FRAME)) FrameInfoUtil.exportInfo(main, target, { sizes: false, collect: false });
    target.info = PlanInfoUtil.summarise(plan, host);
  }

  /** The fields of a frame or corner post, without what it contains. */
  static exportPart(target: JsonMap, part: PartData): void {
    if (isPart(part, PartCode.FRAME)) FrameInfoUtil.exportInfo(part, target, { collect: false });
    else if (isPart(part, PartCode.CORNER)) CornerUtil.exportInfo(part, target);
  }

  /** For the formulas of the servers' reports. */
  static exportVariables(target: JsonMap, plan: ProjectData): void {
    const numLeafs = plan.frames.reduce((sum, frame) => sum + frame.numLeafActives, 0);
    target.variables = { ...(target.variables as JsonMap | undefined), numLeafs };
  }

  static exportLayout(target: JsonMap, plan: ProjectData): void {
    const { width = 0, height = 0 } = plan.mainFrame?.bounds ?? {};
    target.layout = { ...(target.layout as JsonMap | undefined), mainWidth: width, mainHeight: height };
  }

  /** What the opener has to load before it can build the design, and all that stands around it. */
  static collectResources(target: JsonMap, plan: ProjectData): void {
    const config = DWConfig.instance;
    const frames = plan.areas.find('code', String(AreaCode.TOP)).map((area) => {
      const { frame } = area;
      const brand = frame?.brandAttached ?? frame?.brand;
      return {
        main: area.main,
        brandID: brand?.id,
        brandName: brand?.label,
        seriesID: frame?.bom?.id,
        seriesName: frame?.bom?.label,
        productID: frame?.product?.id,
        productName: frame?.product?.label,
        length: frame?.width,
        width: frame?.thickness,
        height: frame?.height,
      };
    });
    const used = usedResources(plan);
    const resources: JsonMap = { frames, ...used, images: [] };
    const images = plan.images.toArray();
    const above = (image: PartImageData): boolean => image.sourceType === '1';
    for (const image of [...images.filter((each) => !above(each)), ...images.filter(above)])
      PlanExport.collectImages(image, resources.images as JsonMap[]);
    resources.walls = stored(plan.walls);
    resources.texts = [...stored(plan.texts, labelled), ...plan.notes.map((note) => note.toJSONObject())];
    resources.leafTexts = stored(plan.leafTexts, labelled);
    resources.glassTexts = stored(plan.glassTexts, ({ glass, label, glassID }) => glass && (label || glassID));
    resources.anguleTexts = stored(plan.anguleTexts);
    resources.glassCancelTexts = stored(
      plan.glassCancleTexts,
      ({ glass, label, glassID }) => glass && (label || glassID),
    );
    // The view that draws them may not have been open since the plan was.
    resources.metalTexts = stored(
      plan.metalTexts,
      ({ enabled, label, partID }) => label && (enabled || plan.parts.contains(partID)),
    );
    resources.planformLeafTexts = stored(plan.planformLeafTexts, labelled);
    resources.cornerTexts = stored(plan.cornerTexts);
    // Each piece of a divided fill gets a name when the plan is opened. These were hidden or moved.
    const pieces = stored(plan.fillRailTexts, ({ fillRail }) => fillRail);
    if (pieces.length) resources.fillRailTexts = pieces;
    resources.frameWalls = [plan.frameWall.toJSONObject()];
    resources.planformInText = plan.planformInText;
    resources.planformOutText = plan.planformOutText;
    resources.planformTextModifyed = plan.planformTextModifyed;
    for (const key of ['planformRulers', 'outerPlanformRulers'] as const) {
      const rulers = stored(plan[key], ({ partID }) => plan.parts.get(partID)); // a removed frame keeps its own for undo
      if (rulers.length) resources[key] = oneOrMany(rulers);
    }
    if (!frames.length) {
      resources.brand = [config.brand.data?.id ?? ''];
      resources.series = [config.bom.data?.id ?? ''];
      resources.product = [config.product.data?.id ?? ''];
    }
    target.resources = resources;
  }

  /** Adds the picture as it lies on the sketch, whatever part of the sketch the user looks at. */
  static collectImages(image: PartImageData, list: JsonMap[]): void {
    const { a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0 } = placeOf(image);
    const place = { a, b, c, d, tx: tx < FAR_OFF ? 1 : tx, ty: ty < FAR_OFF ? 1 : ty };
    const { id, type, sourceType, imageUrl } = image;
    const entry: JsonMap = { id, type, sourceType, ...place, imageUrl };
    if (type === 'svg') entry.content = Base64Util.encode(String(image.source ?? ''));
    list.push(entry);
  }

  // --- what has to be loaded for a plan ---

  /** Profiles of all glass, also of glass that stands in a divided fill. */
  static collectProjectGlassIDs(plan: ProjectData): string[] {
    const ids = new IDs();
    for (const part of plan.partsOf(PartCode.GLASS, PartCode.FAN)) {
      const divided = isPart(part, PartCode.FAN) && isGlazed(part);
      const holders = isPart(part, PartCode.GLASS) ? [part] : divided ? part.fillRails : null;
      for (const holder of holders ?? []) for (const layer of holder.layers ?? []) ids.addProfile(layer.profileID);
    }
    return [...ids];
  }

  /** Colours of frames and corner posts: those that are loaded, and the ids of the others. */
  static retrieveProjectColorIDs(plan: ProjectData): { materials: MaterialData[]; missing: string[] } {
    const materials = new Set<MaterialData>();
    const missing = new IDs();
    for (const { colors } of plan.modules)
      for (const [color, id] of [
        [colors.a, colors.aID],
        [colors.b, colors.bID],
      ] as const)
        if (color) materials.add(color);
        else missing.add(id);
    return { materials: [...materials], missing: [...missing] };
  }

  /** Glass technics that aren't loaded yet. */
  static retrieveProjectTechnics(plan: ProjectData): string[] {
    const ids = new IDs();
    for (const glass of plan.partsOf(PartCode.GLASS)) {
      const rails = glass.fan?.fillRails;
      for (const holder of rails?.length ? rails : [glass]) if (!holder.technics) ids.add(holder.technicsID);
    }
    return [...ids];
  }
}

function isGlazed({ type }: PartFanData): boolean {
  return type === FanType.GLASS || type === FanType.BRIGHT;
}

/** Where the picture lies now: the user moves, turns and scales its view. */
function placeOf({ view, matrix }: PartImageData): Partial<MatrixLike> {
  const moved = view as { readonly localTransform?: MatrixLike; updateLocalTransform?(): void } | null;
  moved?.updateLocalTransform?.(); // it may not have been painted since
  return moved?.localTransform ?? matrix ?? {};
}

/** Ids of what the parts take from the catalog. */
function usedResources(plan: ProjectData): JsonMap {
  const [brand, series, product, sapwood, color] = [new IDs(), new IDs(), new IDs(), new IDs(), new IDs()];
  const scheme = { frame: new IDs(), stick: new IDs(), leaf: new IDs() };
  const profile = { section: new IDs(), glass: new IDs(), yarn: new IDs(), metal: new IDs() };
  for (const part of plan.parts.toArray()) {
    const { code } = part;
    if (isPart(part, PartCode.FRAME, PartCode.CORNER)) {
      const { colors } = part;
      color.add(colors.a?.id);
      color.add(colors.b?.id);
      product.add(part.product?.id);
      series.add(part.bom?.id);
      brand.add(part.brand?.id);
    }
    if (Object.hasOwn(scheme, code)) scheme[code as keyof typeof scheme].add(part.schemeID);
    if (isPart(part, LISTED_BARS)) {
      sapwood.add(part.sapwood?.id);
      profile.section.addProfile(part.profileID);
    }
    if (isPart(part, PartCode.GLASS)) for (const layer of part.layers ?? []) profile.glass.addProfile(layer.profileID);
    if (isPart(part, PartCode.YARN)) profile.yarn.addProfile(part.profileID);
    if (isPart(part, PartCode.METAL_FAN, PartCode.METAL_FRAME)) profile.metal.addProfile(part.profileID);
  }
  const lists = (sets: Record<string, IDs>): Record<string, string[]> =>
    Object.fromEntries(Object.entries(sets).map(([key, ids]) => [key, [...ids]]));
  return { ...lists({ brand, series, product, sapwood, color }), scheme: lists(scheme), profile: lists(profile) };
}
