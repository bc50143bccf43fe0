import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import { BrandType } from '@edit/codes/BrandType';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { Command } from '@edit/framework/commands/Command';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { RunMode } from '@edit/framework/session/RunMode';
import { idsToLoad } from '../lacking';
import { GlassListLoadDataCommand } from '../materials/GlassListLoadDataCommand';
import { MaterialListLoadDataCommand } from '../materials/MaterialListLoadDataCommand';
import { MetalListLoadDataCommand } from '../materials/MetalListLoadDataCommand';
import { MetalPackListLoadDataCommand } from '../materials/MetalPackListLoadDataCommand';
import { SapwoodCornerListLoadDataCommand } from '../materials/SapwoodCornerListLoadDataCommand';
import { SapwoodListLoadDataCommand } from '../materials/SapwoodListLoadDataCommand';
import { SectionBomListLoadDataCommand } from '../materials/SectionBomListLoadDataCommand';
import { SectionListLoadDataCommand } from '../materials/SectionListLoadDataCommand';
import { TechnicsListLoadDataCommand } from '../materials/TechnicsListLoadDataCommand';
import { BomListLoadDataCommand } from '../products/BomListLoadDataCommand';
import { BomLoadDetailCommand, isDetailed } from '../products/BomLoadDetailCommand';
import { BrandListLoadDataCommand } from '../products/BrandListLoadDataCommand';
import { ProductListLoadDataCommand } from '../products/ProductListLoadDataCommand';
import { uniqueIDs, type ID } from '../requestIDs';
import { FrameListLoadDataCommand } from '../schemes/FrameListLoadDataCommand';
import { LeafListLoadDataCommand } from '../schemes/LeafListLoadDataCommand';
import { StickFanListLoadDataCommand } from '../schemes/StickFanListLoadDataCommand';
import { StickListLoadDataCommand } from '../schemes/StickListLoadDataCommand';
import { ProjectRelativeJsonLoadData } from './ProjectRelativeJsonLoadData';

// What a stored plan needs of the catalog and the session doesn't have yet, in three steps: the records of each step
// name those of the next.

/** Withdrawn records too: the plan was made with them. */
const ANY_PUBLISHED = 2;

/** The ids of a list in the plan's summary. */
export const idsOf = (list: unknown): string[] => uniqueIDs(Array.isArray(list) ? (list as ID[]) : []);

const missing = (ids: readonly string[], held: KeyedCollection<object>): string[] =>
  idsToLoad(ids, (id) => held.get(id));

/** None when no id is left to ask for. */
const when = <L extends Command>(ids: Iterable<ID>, load: (ids: readonly string[]) => L): L[] => {
  const wanted = uniqueIDs(ids);
  return wanted.length ? [load(wanted)] : [];
};

/** @param posts whether the plan has corner posts; else those of its series come as an offer of the catalog */
export function productLoads({ series, product }: JsonMap, posts: boolean): Command[] {
  const { list } = DWConfig.instance.product;
  return [
    new BrandListLoadDataCommand(BrandType.ALL),
    // Also the series that are there may lack what they are drawn with.
    ...when(
      idsOf(series),
      (ids) =>
        new BomListLoadDataCommand(ids, BrandType.ALL, {
          details: true,
          posts,
          publishType: ANY_PUBLISHED,
          changeLoading: false,
        }),
    ),
    ...when(missing(idsOf(product), list), (ids) => new ProductListLoadDataCommand(ids, BrandType.ALL, ANY_PUBLISHED)),
  ];
}

/**
 * The plan's stored price sheets that aren't there. They hold what was agreed with the customer, so a new sheet can't
 * be made without them.
 */
export function sheetLoads(plan: ProjectData): ProjectRelativeJsonLoadData[] {
  const kinds =
    DWConfig.instance.runMode === RunMode.CVN ? (['price', 'priceForStore'] as const) : (['price'] as const);
  return kinds
    .filter((kind) => !plan[kind] && plan[`${kind}URL`])
    .map((kind) => new ProjectRelativeJsonLoadData(plan, kind));
}

export function schemeLoads(plan: ProjectData, resources: JsonMap): Command[] {
  const { scheme: held } = DWConfig.instance;
  const { frame, leaf, stick } = parseMap(resources.scheme) ?? {};
  return [
    ...sheetLoads(plan),
    ...when(missing(idsOf(frame), held.frames), (ids) => new FrameListLoadDataCommand(ids, ANY_PUBLISHED)),
    ...when(missing(idsOf(leaf), held.leafs), (ids) => new LeafListLoadDataCommand(ids, false, ANY_PUBLISHED)),
    ...when(missing(idsOf(stick), held.sticks), (ids) => new StickListLoadDataCommand(ids, ANY_PUBLISHED)),
    ...edgeLoads(plan),
    ...mullionLoads(plan),
  ];
}

/** Those whose edge material isn't there. */
const bareBars = (plan: ProjectData) =>
  plan.partsOf(PartUtil.SECTIONS).filter(({ sapwood, sapwoodID }) => sapwoodID && !sapwood);

/** Their ids stand in the plan, so that they come with the designs; the check asks again for what got lost. */
const edgeLoads = (plan: ProjectData): Command[] =>
  when(
    bareBars(plan)
      .filter(({ code }) => code !== PartCode.SECTION_CORNER)
      .map(({ sapwoodID }) => sapwoodID),
    (ids) => new SapwoodListLoadDataCommand(ids),
  );

/** The sketch places rails and holes by how wide the mullions beside them are. Other profiles can wait for the check. */
function mullionLoads(plan: ProjectData): Command[] {
  const isNeeded =
    plan.partsOf(PartCode.FAN).some(({ fillRails }) => fillRails?.length) ||
    plan.partsOf(PartCode.GLASS).some(({ holeInfo }) => holeInfo.length);
  const mullions = isNeeded ? plan.partsOf(PartCode.SECTION_STICK) : [];
  return when(unresolved(mullions), (ids) => new SectionListLoadDataCommand(null, ids));
}

export function materialLoads(plan: ProjectData): Command[] {
  const { metals, packs, glasses } = DWConfig.instance.profile;
  const colours = ProjectUtil.retrieveProjectColorIDs(plan);
  const { sections, accessLens, accessNums } = parseMap(plan.budget) ?? {};
  const hardware = plan.partsOf(PartCode.METAL_FAN);
  const [items, bought] = [true, false].map((single) =>
    hardware.filter(({ type }) => (type === 1) === single).map(({ profileID }) => profileID),
  ) as [string[], string[]];
  const inPacks = bought.flatMap((id) => {
    const { metalMainID, metals: content } = packs.get(id) ?? {};
    return [metalMainID, ...(content ?? []).map((item) => item.id)];
  });
  // Which colours a corner post shows depends on its edge material, which only the whole list of its series has.
  const posts = new Set(bareBars(plan).map((bar) => (isPart(bar, PartCode.SECTION_CORNER) ? bar.bom : null)));
  const sashBars = plan.partsOf(PartCode.STICK_FAN).filter(({ scheme }) => !scheme);
  return [
    // Their designs come with the series, which offers none in the editor.
    ...[...new Set(sashBars.map(({ frame }) => frame?.bom))].flatMap((series) =>
      series ? [new StickFanListLoadDataCommand(series)] : [],
    ),
    ...when(colours.missing, (ids) => new MaterialListLoadDataCommand(ids)),
    ...when([...unresolved(sections), ...unresolved(accessLens)], (ids) => new SectionListLoadDataCommand(null, ids)),
    ...when(
      missing(uniqueIDs([...unresolved(accessNums), ...items, ...inPacks]), metals),
      (ids) => new MetalListLoadDataCommand(null, ids),
    ),
    ...when(missing(bought, packs), (ids) => new MetalPackListLoadDataCommand(ids)),
    ...when(
      missing(ProjectUtil.collectProjectGlassIDs(plan), glasses),
      (ids) => new GlassListLoadDataCommand(null, ids),
    ),
    ...when(ProjectUtil.retrieveProjectTechnics(plan), (ids) => new TechnicsListLoadDataCommand(ids)),
    ...edgeLoads(plan),
    ...[...posts].flatMap((series) => (series ? [new SapwoodCornerListLoadDataCommand(series)] : [])),
  ];
}

/** The picture of a casing, which each save takes, names its material: the plan has only its number. */
export function casingLoads({ mainFrame }: ProjectData): Command[] {
  const { bom, bordure } = mainFrame ?? {};
  return bom && !bom.sectionsSetted && bordure?.bordureProfileName ? [new SectionBomListLoadDataCommand(bom)] : [];
}

/**
 * What the parts are made of, as far as it got lost on its way or isn't whole: the designs, and what their series need.
 * Templates come with it, so that everything that belongs to these has to wait for it.
 */
export function lostDesignLoads(
  plan: ProjectData,
): (Command & { readonly lost: boolean; readonly success: boolean })[] {
  const designs = (code: 'frame' | 'leaf' | 'stick'): string[] => {
    const ids = plan.partsOf(code).map(({ schemeID }) => schemeID);
    return idsToLoad(ids, (id) => SchemeUtil.retrieveData(id, code), true);
  };
  const posts = plan.hasCorner;
  return [
    ...[...new Set(plan.frames.map(({ bom }) => bom))].flatMap((series) =>
      series && !isDetailed(series, posts) ? new BomLoadDetailCommand(series, false, posts) : [],
    ),
    ...when(designs(PartCode.FRAME), (ids) => new FrameListLoadDataCommand(ids, ANY_PUBLISHED)),
    ...when(designs(PartCode.LEAF), (ids) => new LeafListLoadDataCommand(ids, false, ANY_PUBLISHED)),
    ...when(designs(PartCode.STICK), (ids) => new StickListLoadDataCommand(ids, ANY_PUBLISHED)),
  ];
}

/** Profiles of bars, or of a cut list's lines, that aren't there. */
function unresolved(lines: unknown): string[] {
  const found = (Array.isArray(lines) ? lines : []) as { profileID?: string; profile?: object | null }[];
  return found.flatMap(({ profileID, profile }) => (profileID && !profile ? [profileID] : []));
}
