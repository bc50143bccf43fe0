/*
 * Describes, with one constant per kind of load, how the catalog load asks for materials and what
 * becomes of the reply. A source pairs a path and fields for the request with build, which makes a
 * record from a raw row, and holder, which names the shared collection in DWConfig. Where needed,
 * assign stores the result on a series or in the config, follow returns loads for records that the
 * new ones refer to, and pictures returns image loads. The commands made here import these sources
 * in turn, so they are created only inside functions, not while the modules load.
 */
import { ColorData } from '@edit/catalog/materials/ColorData';
import { MaterialData } from '@edit/catalog/materials/MaterialData';
import { ProfileGauzeData } from '@edit/catalog/materials/ProfileGauzeData';
import { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import { ProfileMetalData } from '@edit/catalog/materials/ProfileMetalData';
import { ProfileMetalPackData } from '@edit/catalog/materials/ProfileMetalPackData';
import { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { ProfileYarnData } from '@edit/catalog/materials/ProfileYarnData';
import { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import type { BomData } from '@edit/catalog/products/BomData';
import { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import { ProfileType } from '@edit/codes/ProfileType';
import type { Command } from '@edit/framework/commands/Command';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { idsToLoad } from '../lacking';
import { MATERIAL_LISTS, SERIES_LISTS } from '../CATALOG_LISTS';
import type { Arrival, CatalogSource } from '../products/CatalogLoadCommand';
import { ALL, given, type ID, isList, type Scope, UNLIMITED, uniqueIDs, when, within } from '../requestIDs';
import { FillLoadBitmapCommand } from './FillLoadBitmapCommand';
import { GlassListLoadDataCommand } from './GlassListLoadDataCommand';
import { MaterialListLoadDataCommand } from './MaterialListLoadDataCommand';
import { MaterialLoadBitmapCommand } from './MaterialLoadBitmapCommand';
import { MetalListLoadDataCommand } from './MetalListLoadDataCommand';
import { MetalLoadBitmapCommand } from './MetalLoadBitmapCommand';
import { SectionGroupLoadDataCommand } from './SectionGroupLoadDataCommand';
import { SectionJsonLoadDataCommand } from './SectionJsonLoadDataCommand';
import { SectionListLoadDataCommand } from './SectionListLoadDataCommand';
import { TechnicsListLoadDataCommand } from './TechnicsListLoadDataCommand';
import { TechnicsLoadBitmapCommand } from './TechnicsLoadBitmapCommand';

/** Which records of a kind: by id, or by their numbers in the catalog, joined by commas. */
export interface Wanted {
  readonly ids?: Iterable<ID> | null;
  readonly numbers?: string;
  /**
   * Defaults to 1 in METALS, GLASSES and SECTIONS; the other sources that take a Wanted do not
   * read it.
   */
  readonly page?: number;
  readonly pageSize?: number;
}

/**
 * Joins ids with commas for a request field; null and undefined count as an empty list.
 */
const joined = (ids: Iterable<ID> | null | undefined): string => uniqueIDs(ids ?? []).join();

/**
 * A function, so that DWConfig.instance is read at each use and not while this module loads.
 */
const profiles = () => DWConfig.instance.profile;

// --- hardware ---

export const METALS: CatalogSource<ProfileMetalData, Wanted> = {
  path: MATERIAL_LISTS.metals.path,
  fields: ({ ids, numbers, page = 1, pageSize = ALL }) => {
    const mids = joined(ids);
    const fields = { ...MATERIAL_LISTS.metals.fields(mids), currentPage: page, pageSize, codenum1: numbers };
    // Page and page size alone do not make a query: without ids and numbers the result is null
    // instead of fields.
    return mids || numbers ? given(fields) : null;
  },
  build: (raw) => new ProfileMetalData(raw),
  holder: () => profiles().metals,
  held: 'refreshed',
  pictures: ({ fresh }) => fresh.map((metal) => new MetalLoadBitmapCommand(metal)),
};

export const METAL_PACKS: CatalogSource<ProfileMetalPackData, Wanted> = {
  path: MATERIAL_LISTS.packs.path,
  fields: ({ ids, numbers }) => ({ ...MATERIAL_LISTS.packs.fields(joined(ids)), ...given({ codenum: numbers }) }),
  bare: true,
  build: (raw) => new ProfileMetalPackData(raw),
  holder: () => profiles().packs,
  // A pack refers to its main item and its other items by id. With main item 7 and metals 8 and 9,
  // of which 8 is held and complete, the load gets 7 and 9.
  follow: ({ fresh }) => {
    const items = uniqueIDs(
      fresh.flatMap(({ metalMainID, metals }) => [metalMainID, ...(metals ?? []).map(({ id }) => id)]),
    );
    return when(
      idsToLoad(items, (id) => ProfileUtil.retrieveMetal(id)),
      (ids) => new MetalListLoadDataCommand(null, ids),
    );
  },
};

// --- fills ---

export const GLASSES: CatalogSource<ProfileGlassData, Wanted> = {
  path: MATERIAL_LISTS.glasses.path,
  // Differs from METALS in that a query with neither ids nor numbers still gives fields, holding
  // the page and its size.
  fields: ({ ids, numbers, page = 1, pageSize = ALL }) =>
    given({ ...MATERIAL_LISTS.glasses.fields(joined(ids)), currentPage: page, pageSize, codenum1: numbers }),
  build: (raw) => new ProfileGlassData(raw),
  holder: () => profiles().glasses,
};

/** Screens are asked for like glass, without naming a kind. */
export const YARNS: CatalogSource<ProfileYarnData, Wanted> = {
  path: MATERIAL_LISTS.screens.path,
  fields: ({ ids, numbers }) => given({ ...MATERIAL_LISTS.screens.fields(joined(ids)), codenum1: numbers }),
  build: (raw) => new ProfileYarnData(raw),
  holder: () => profiles().yarns,
  pictures: ({ fresh }) => fresh.map((yarn) => new FillLoadBitmapCommand(yarn)),
};

export const GAUZES: CatalogSource<ProfileGauzeData, Wanted> = {
  path: 'guard/list',
  fields: ({ ids }) => ({ pageSize: UNLIMITED, materieltype: 'F', ...given({ ids: joined(ids) }) }),
  cache: false,
  // The type is written after the raw fields, so the record gets FILL_GAUZE whatever the row says.
  build: (raw) => new ProfileGauzeData({ ...raw, materieltype: ProfileType.FILL_GAUZE }),
  holder: () => profiles().gauzes,
  // Meshes that already have their section ask for nothing; the section ids of the others go into
  // a single load.
  follow: ({ fresh }) =>
    when(
      uniqueIDs(fresh.filter(({ section }) => !section).map(({ sectionID }) => sectionID)),
      (ids) => new SectionListLoadDataCommand(null, ids),
    ),
  pictures: ({ fresh }) => fresh.map((gauze) => new FillLoadBitmapCommand(gauze)),
};

export const TECHNICS: CatalogSource<TechnicsData, Wanted> = {
  path: MATERIAL_LISTS.technics.path,
  fields: ({ ids }) => given(MATERIAL_LISTS.technics.fields(joined(ids))),
  build: (raw) => new TechnicsData(raw),
  holder: () => profiles().technics,
  // Each fresh record gets a command, but one without a source ends without loading anything.
  pictures: ({ fresh }) => fresh.map((technics) => new TechnicsLoadBitmapCommand(technics)),
};

export interface WantedMakeUps {
  readonly ids: Iterable<ID>;
  /** Also the pictures of the technics that may be chosen. */
  readonly loadOption: boolean;
}

export const GLASS_SCHEMES: CatalogSource<SchemeGlassData, WantedMakeUps> = {
  path: MATERIAL_LISTS.makeUps.path,
  fields: ({ ids }) => given(MATERIAL_LISTS.makeUps.fields(joined(ids))),
  build: (raw) => new SchemeGlassData(raw),
  holder: () => DWConfig.instance.scheme.glasses,
  // Gathers the default pane of each layer and the default and optional technics of each make-up,
  // then asks only for those absent or lacking. With panes 3 and 4 wanted and 3 held complete, the
  // glass load gets just 4.
  follow: ({ records }) => {
    const panes = uniqueIDs(records.flatMap(({ layers }) => (layers ?? []).map(({ defaultID }) => defaultID)));
    const technics = uniqueIDs(records.flatMap((scheme) => [scheme.defaultTechnicsID, ...scheme.optionTechnicsIDs]));
    return [
      ...when(
        idsToLoad(panes, (id) => ProfileUtil.retrieveGlass(id)),
        (ids) => new GlassListLoadDataCommand(null, ids),
      ),
      // New plans take their technics from here; these load their own pictures.
      ...when(
        idsToLoad(technics, (id) => ProfileUtil.retrieveTechnics(id)),
        (ids) => new TechnicsListLoadDataCommand(ids),
      ),
    ];
  },
  pictures: ({ query, records }) => {
    const shown = records.flatMap(({ defaultTechnics, optionTechnicses }) => [
      defaultTechnics,
      ...(query.loadOption ? optionTechnicses : []),
    ]);
    // Make-ups can share technics, so the Set keeps it to one load for each. Nulls have to go
    // first, because the next filter reads a property of what is left.
    return [...new Set(shown)]
      .filter((found) => found !== null)
      .filter(({ diffuseData }) => !diffuseData)
      .map((found) => new TechnicsLoadBitmapCommand(found));
  },
};

// --- bars ---

/** What new profiles need: drawings, colours of their own, and the members of combined ones. */
function completeSections({ fresh }: Pick<Arrival<ProfileSectionData, unknown>, 'fresh'>): Command[] {
  // Combined profiles are left out, since they get the placements of their members instead. For a
  // single one, one address without its drawing is enough, even if the other drawing is there.
  const drawn = fresh.filter(({ group, source, source_low, json, json_low }) => {
    return !group && ((source && !json) || (source_low && !json_low));
  });
  // A default colour is wanted only where it is enabled and its record is not there yet.
  const colours = fresh.flatMap((section) => [
    section.materialADefaultEnabled && !section.materialADefault ? section.materialADefaultID : '',
    section.materialBDefaultEnabled && !section.materialBDefault ? section.materialBDefaultID : '',
  ]);
  const groups = fresh.filter(({ group }) => group);
  // SectionsLoadCommand checks the success of the group and section loads in this list, so a
  // failure there fails the outer load too. Profiles brought by the member load pass through this
  // function again, which also covers a combined profile within another; idsToLoad leaves out
  // members already held and complete, and so lets the chain end.
  return [
    ...drawn.map((section) => new SectionJsonLoadDataCommand(section)),
    ...when(
      uniqueIDs(colours).filter((id) => id !== PLAIN),
      (ids) => new MaterialListLoadDataCommand(ids),
    ),
    ...when(
      groups,
      () => new SectionGroupLoadDataCommand(Object.fromEntries(groups.map((group) => [group.id, group]))),
    ),
    ...when(
      idsToLoad(uniqueIDs(groups.flatMap(({ mids }) => mids)), (id) => ProfileUtil.retrieveSection(id)),
      (ids) => new SectionListLoadDataCommand(null, ids),
    ),
  ];
}

/** The id that stands for no colour: bare metal. */
const PLAIN = '1';

export interface WantedSections extends Wanted {
  readonly type?: number;
  readonly venderID?: string;
  readonly keyword?: string;
  /** Kinds that the numbers may belong to. */
  readonly guard?: string;
}

/**
 * Shared by both section sources, so profiles land in the same collection and get the same
 * follow-up loads whether they came by query or by series.
 */
const sections = {
  build: (raw: JsonMap) => new ProfileSectionData(raw),
  holder: () => profiles().sections,
  held: 'refreshed',
  follow: completeSections,
} as const;

export const SECTIONS: CatalogSource<ProfileSectionData, WantedSections> = {
  ...sections,
  path: 'materiel/list',
  fields: ({ ids, numbers, page = 1, pageSize = ALL, type = 0, venderID, keyword, guard }) => ({
    pageSize,
    currentPage: page,
    mtype: type,
    ignore_dit: 1,
    ...given({ venderid: venderID, skey: keyword, ids: joined(ids), codenum: numbers, guard }),
  }),
};

export const SERIES_SECTIONS: CatalogSource<ProfileSectionData, BomData> = {
  ...sections,
  path: 'sysmaterials/list',
  fields: ({ id }) => ({ pageSize: ALL, sys_id: id }),
  // An empty reply leaves the sections of the series as they were instead of replacing them with
  // an empty list.
  assign: ({ query: series, records }) => {
    if (records.length) series.sections = records;
  },
  // Takes back the flag, so that the series no longer counts as having its sections.
  reopen: (series) => void (series.sectionsSetted = false),
  failure: '加载系列下导入型材失败！',
  subject: (series) => series,
};

// --- colours ---

const COLOURS = 999999;
/**
 * The three colour sources share this collection, so a colour that came with a series can also be
 * found by loads of the other two.
 */
const colours = (): KeyedCollection<MaterialData> => DWConfig.instance.material.list;

export const MATERIALS: CatalogSource<MaterialData, readonly ID[]> = {
  path: 'color/searlist',
  fields: (ids) => within(ids, 'ids', { pageSize: COLOURS }),
  // Keeps type and is_default out of the record; STORE_MATERIALS drops only is_default.
  build: ({ type, is_default, ...raw }) => new MaterialData(raw),
  holder: colours,
  // Going over all records repeats no work, because forMissing skips colours that have a picture.
  pictures: ({ records }) => MaterialLoadBitmapCommand.forMissing(records),
};

/** Colours of a series say which face they are for. */
export const SERIES_MATERIALS: CatalogSource<MaterialData, BomData> = {
  path: SERIES_LISTS.colours.path,
  fields: ({ id }) => SERIES_LISTS.colours.fields(id),
  // The record takes color_id as its id in place of the row's own. It goes without type and
  // is_default, which assign reads from raws.
  build: ({ type, is_default, color_id, ...raw }) => new MaterialData({ ...raw, id: color_id }),
  holder: colours,
  // Relies on records[i] being the colour of raws[i]: filtering or sorting just one of the two
  // lists would put colours on the wrong face.
  assign: ({ query: series, records, raws }) => {
    const face = (type: string): { colours: MaterialData[]; preset: string | undefined } => {
      const colours = records.filter((_colour, i) => String(raws[i]!.type) === type);
      const marked = records.filter(
        (_colour, i) => String(raws[i]!.type) === type && String(raws[i]!.is_default) === '2',
      );
      // The last marked colour wins, or else the first of the face. With colours 5, 6 and 7 and
      // marks on 6 and 7 the preset is 7, without marks it is 5, and without colours it is
      // undefined.
      return { colours, preset: (marked.at(-1) ?? colours[0])?.id };
    };
    const [indoor, outdoor] = [face('1'), face('2')];
    // A face without colours is null, not an empty array.
    series.materialsA = indoor.colours.length ? indoor.colours : null;
    series.materialsB = outdoor.colours.length ? outdoor.colours : null;
    // Prices are kept on the series by colour id, not on the shared colours. The records made here
    // serve only to read id and price; rows without sys_price are skipped, and of two rows with
    // one id the later price stays.
    const priced = raws.flatMap((raw) => (raw.sys_price == null ? [] : new MaterialData({ ...raw, id: raw.color_id })));
    series.colourPrices = new Map(priced.map(({ id, price }) => [id, price]));
    const report = (side: string): unknown =>
      CVAlert.show('提示：', `ID为“${series.id}”，名称为“${series.label}”的系列没有导入${side}颜色！`);
    if (!indoor.preset) report('室内');
    if (series.multicolor && !outdoor.preset) report('室外');
    // Without multicolor both faces take the indoor preset: indoor 5 and outdoor 8 give 5 and 8
    // with it, 5 and 5 without. If neither face has a preset, defaultColor keeps its earlier
    // value.
    const ids = { aID: indoor.preset, bID: series.multicolor ? outdoor.preset : indoor.preset };
    if (ids.aID || ids.bID) series.defaultColor = new ColorData(ids);
  },
  // Reads the defaultColor that assign sets, so assign has to run first. Only the two default
  // colours get pictures here, and one colour on both faces is loaded once.
  pictures: ({ query: { defaultColor } }) => MaterialLoadBitmapCommand.forMissing([defaultColor?.a, defaultColor?.b]),
};

export const STORE_MATERIALS: CatalogSource<MaterialData, null> = {
  path: 'color/list',
  fields: () => ({ pageSize: UNLIMITED, sys_id: 'all' }),
  cache: false,
  build: ({ is_default, ...raw }) => new MaterialData(raw),
  holder: colours,
  assign: ({ records }) => {
    const { material } = DWConfig.instance;
    // A copy, so that changes to this list leave the records of the arrival alone.
    material.all = [...records];
    material.materialsSetted = true;
  },
};

// --- edge materials ---

const mapOf = (records: readonly SapwoodData[]): KeyedCollection<SapwoodData> | null =>
  records.length ? KeyedCollection.of(records) : null;

export const SAPWOODS: CatalogSource<SapwoodData, Scope<BomData>> = {
  path: MATERIAL_LISTS.edges.path,
  fields: (scope) => within(scope, 'sys_id', { pageSize: ALL }),
  build: (raw) => new SapwoodData(raw),
  holder: () => DWConfig.instance.sapwood.list,
  // Only a series gets the records as its own map, which is null when there are none; a list of
  // ids has nothing to store them on.
  assign: ({ query, records }) => {
    if (!isList(query)) query.sapwoods = mapOf(records);
  },
  failure: '加载系列下边材失败！',
  subject: (query) => (isList(query) ? null : query),
};

/** Those of corner posts are kept under the post's id. */
export const CORNER_SAPWOODS: CatalogSource<SapwoodData, Scope<BomData>> = {
  ...SAPWOODS,
  path: 'systurn/getall',
  build: (raw) => new SapwoodData({ ...raw, id: raw.turn_id }),
  // Kept apart from the SAPWOODS collection, because turn_id serves as the key here and an equal
  // id there would collide with it.
  holder: () => DWConfig.instance.sapwood.cornerList,
  // Has to replace the assign taken over from SAPWOODS, which would overwrite the sapwoods of the
  // series with those of its corner posts.
  assign: ({ query, records }) => {
    if (!isList(query)) query.cornerSapwoods = mapOf(records);
  },
};
