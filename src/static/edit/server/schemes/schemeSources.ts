/*
 * Describes the design lists as sources for CatalogLoadCommand: where to ask, what to send, how to
 * build a record and which holder of the configuration keeps it. Where a source has them, assign
 * puts the records on the product or series of the query, follow names the further loads that they
 * call for, and reopen clears the owner's flag. A scope is either a product or a list of ids, and
 * with ids there is no owner, so assign and reopen do nothing.
 */
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { BomData } from '@edit/catalog/products/BomData';
import type { ProductData } from '@edit/catalog/products/ProductData';
import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import type { SchemePartData } from '@edit/catalog/schemes/SchemePartData';
import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import type { SchemeStickFanData } from '@edit/catalog/schemes/SchemeStickFanData';
import { SchemeTransferData } from '@edit/catalog/schemes/SchemeTransferData';
import type { TemplateSectionData } from '@edit/catalog/templates/bars/TemplateSectionData';
import type { TemplateMetalFrameData } from '@edit/catalog/templates/TemplateMetalFrameData';
import { PartCode } from '@edit/codes/PartCode';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { LoadDataCommand } from '../http/LoadDataCommand';
import type { Fields } from '../http/request';
import { idsToLoad, isLacking } from '../lacking';
import { MetalListLoadDataCommand } from '../materials/MetalListLoadDataCommand';
import { MetalPackListLoadDataCommand } from '../materials/MetalPackListLoadDataCommand';
import { SectionListLoadDataCommand } from '../materials/SectionListLoadDataCommand';
import { DESIGN_LISTS, MATERIAL_LISTS, SERIES_LISTS } from '../CATALOG_LISTS';
import type { CatalogSource } from '../products/CatalogLoadCommand';
import { isList, type Scope, uniqueIDs, when, within } from '../requestIDs';
import { OrderOptionListLoadDataCommand } from './OrderOptionListLoadDataCommand';
import { type FanFill, SchemeBuilder, type TransferUse } from './SchemeBuilder';

/** Designs of a product, or those with the ids. */
export interface WantedSchemes {
  /**
   * Check it with isList before writing to it: only a product has fields such as frames or
   * leafsSetted.
   */
  readonly scope: Scope<ProductData>;
  /** 2 also for withdrawn ones. */
  readonly publishType: number;
}

/**
 * Looked up on each call, because setup() assigns DWConfig.instance at run time; a constant here
 * would be read while the modules load.
 */
const schemes = () => DWConfig.instance.scheme;

/**
 * Publish type 2 leaves the filter out, so the request isn't limited by state; type 1 sends
 * ispublish: 1. The result can be null, as the type says.
 */
const schemeFields = ({ scope, publishType }: WantedSchemes): Fields | null =>
  within(scope, 'pro_id', publishType === 2 ? {} : { ispublish: publishType });

/** Loads for the hardware that the designs start with and that isn't there yet. */
export function missingHardware(designs: readonly SchemePartData[]): LoadDataCommand[] {
  // Gathers the hardware slots of all designs in one flat list. The cast rests on the filter by
  // code, so a further code may be added only if its templates have type and defaultID as well.
  const slots = designs
    .flatMap(({ templates }) => templates)
    .filter(({ code }) => code === PartCode.METAL_FRAME || code === PartCode.METAL_FAN) as TemplateMetalFrameData[];
  // Packs and single items are looked up and loaded by different commands, so their ids must not
  // be mixed.
  const isPack = ({ type }: TemplateMetalFrameData): boolean => type === 2;
  // Slots of type 1 with defaultID 7 and of type 2 with defaultID 9 give items from 7 and packs
  // from 9.
  const items = uniqueIDs(slots.filter((slot) => !isPack(slot)).map(({ defaultID }) => defaultID));
  const packs = uniqueIDs(slots.filter(isPack).map(({ defaultID }) => defaultID));
  const missingItems = idsToLoad(items, (id) => ProfileUtil.retrieveMetal(id));
  const missingPacks = idsToLoad(packs, (id) => ProfileUtil.retrieveMetalPack(id));
  // Both groups are spread into one list, so either can contribute nothing without leaving a gap.
  return [
    ...when(missingItems, (ids) => new MetalListLoadDataCommand(null, ids)),
    ...when(missingPacks, (ids) => new MetalPackListLoadDataCommand(ids)),
  ];
}

export const FRAMES: CatalogSource<SchemeFrameData, WantedSchemes> = {
  path: DESIGN_LISTS.frame,
  fields: schemeFields,
  build: (raw) => SchemeBuilder.frame(raw),
  holder: () => schemes().frames,
  assign: ({ query: { scope }, records }) => {
    // A product without frames gets null rather than an empty array, so readers have to test for
    // null.
    if (!isList(scope)) scope.frames = records.length ? records : null;
  },
  // Frames may start with hardware that isn't loaded yet; sticks have no such step.
  follow: ({ records }) => missingHardware(records),
  reopen: ({ scope }) => {
    if (!isList(scope)) scope.framesSetted = false;
  },
};

export const STICKS: CatalogSource<SchemeStickData, WantedSchemes> = {
  path: DESIGN_LISTS.stick,
  fields: schemeFields,
  build: (raw) => SchemeBuilder.stick(raw),
  holder: () => schemes().sticks,
  assign: ({ query: { scope }, records }) => {
    if (!isList(scope)) scope.sticks = records.length ? records : null;
  },
};

export const STICK_FANS: CatalogSource<SchemeStickFanData, BomData> = {
  path: 'mullioninfo/alllist',
  // The series is the whole query here, so there is no list of ids to tell apart and the publish
  // state is fixed at 1.
  fields: ({ id }) => ({ sys_id: id, ispublish: 1 }),
  cache: false,
  build: (raw) => SchemeBuilder.stickFan(raw),
  holder: () => schemes().stickFans,
  held: 'replaced',
  assign: ({ query: series, records }) => {
    // The series takes only records with ispublish 1, and null if none remain. This filter doesn't
    // change the list of records itself.
    const published = records.filter(({ ispublish }) => ispublish === 1);
    series.stickFans = published.length ? published : null;
  },
};

export interface WantedCorners {
  readonly series: BomData;
  /** 3 for all, 2 for those in use. */
  readonly useType: number;
}

export const CORNERS: CatalogSource<SchemeBomCornerData, WantedCorners> = {
  path: SERIES_LISTS.corners.path,
  // Spreading false adds nothing, so useType 3 sends no is_use at all, while 2 sends is_use: 2.
  fields: ({ series, useType }) => ({
    ...SERIES_LISTS.corners.fields(series.id),
    ...(useType !== 3 && { is_use: useType }),
  }),
  build: (raw) => SchemeBuilder.corner(raw),
  holder: () => schemes().bomCorners,
  assign: ({ query: { series }, records }) => {
    // The two lists treat emptiness differently: corners becomes null, cornerUsing an empty array.
    // Three records with isUse 2, 1 and 2 give three corners and two in cornerUsing.
    series.corners = records.length ? records : null;
    series.cornerUsing = records.filter(({ isUse }) => isUse === 2);
  },
  follow: ({ records }) => {
    // Several records can share a corner; the Set asks for its order options once, and records
    // without a corner are dropped.
    const posts = new Set(records.map(({ corner }) => corner).filter((corner) => corner !== null));
    // The first template of each record is skipped; those after it are read as bars with a section
    // in defaultID. The order of the templates therefore matters.
    const bars = records.flatMap(({ templates }) => templates.slice(1)) as TemplateSectionData[];
    const sections = idsToLoad(uniqueIDs(bars.map(({ defaultID }) => defaultID)), (id) =>
      ProfileUtil.retrieveSection(id),
    );
    return [
      ...[...posts].filter((post) => !post.orderOptionsSetted).map((post) => new OrderOptionListLoadDataCommand(post)),
      ...when(sections, (ids) => new SectionListLoadDataCommand(null, ids)),
    ];
  },
  // The void keeps the assigned false from becoming the function's result.
  reopen: ({ series }) => void (series.cornersSetted = false),
};

export const TRANSFERS: CatalogSource<SchemeTransferData, readonly TransferUse[]> = {
  path: MATERIAL_LISTS.transfers.path,
  // The ids come from the designs that the uses already hold, so each use needs its scheme before
  // the load starts.
  fields: (uses) =>
    within(
      uses.map(({ scheme }) => scheme.id),
      'ids',
    ),
  build: (raw) => new SchemeTransferData(raw),
  // There is no assign: TransferLoadDataCommand connects the designs through the uses of its query
  // after the reply.
  holder: () => schemes().transfers,
  held: 'refreshed',
};

export interface WantedLeafs extends WantedSchemes {
  /** Also the pictures of the glass technics that may be chosen. */
  readonly loadOption: boolean;
  // What the leaves need from further loads gathers here.
  readonly uses: TransferUse[];
  /**
   * Both arrays belong to the query, so whoever made it can read them once the leaves are built.
   */
  readonly fills: FanFill[];
}

export const LEAFS: CatalogSource<SchemeLeafData, WantedLeafs> = {
  path: DESIGN_LISTS.leaf,
  fields: schemeFields,
  bare: true,
  seconds: 30,
  // The same two arrays go into every call, so the needs of all leaves of one load end up
  // together.
  build: (raw, { uses, fills }) => SchemeBuilder.leaf(raw, uses, fills),
  holder: () => schemes().leafs,
  builtIn: true,
  // Unlike frames and sticks, a product with no usable leaf gets an empty array, not null.
  assign: ({ query: { scope }, records }) => {
    // A leaf that is drawn without its transfer frame would stay without it, and nobody would order its bars.
    if (!isList(scope)) scope.leafs = records.filter((leaf) => !isLacking(leaf));
  },
  reopen: ({ scope }) => {
    if (!isList(scope)) scope.leafsSetted = false;
  },
};
