/*
 * Works out the formula variables that refer to the part at hand: its sash's fill, its leaf's
 * fill, hardware, panes, spacers and sizes. Most variables first look for a sash, through
 * VariableUtil.getFan for the part's own or through getLeaf and fanOfLeaf for one in its leaf.
 * They then pass it with the formula's number to a shared reader such as fillField, getLayer or
 * getFanHeight, which turns the number into a position. No state is kept between calls. A missing
 * link travels on as null or undefined until the variable replaces it with a default or hands it
 * to wrap.
 */
import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import { asPart, childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { LayerData } from '@edit/document/fills/LayerData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartEdgeData } from '@edit/document/parts/PartEdgeData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { FillRail } from '@edit/document/rails/FillRail';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { VariableLeafUtil } from './VariableLeafUtil';
import { VariableUtil } from './VariableUtil';

const { float } = MathUtil;
const { wrap } = VariableUtil;

/** What a fill consists of, each with the fields that variables read. */
type FillRecord = 'glass' | 'technics' | 'profile';
type FillKind = 'glass' | 'yarn';

const fanOfLeaf = (leaf: PartLeafData | null, kind: FillKind): PartFanData | null => {
  if (!leaf) return null;
  return kind === 'glass' ? VariableLeafUtil.glassFan(leaf) : VariableLeafUtil.yarnFan(leaf);
};
/**
 * Only the first glass of a sash counts, so the pane and spacer variables take no notice of
 * further ones.
 */
const firstGlass = (fan: PartFanData | null): PartGlassData | null => childrenOf(fan, PartCode.GLASS)[0] ?? null;
/** Without a number a variable means the only one or the first, with most things that are counted from 1. */
const isOnly = (index: number): boolean => index === 0 || index === 1;

/**
 * Variables of the very part that a formula is about. Each operation is named like its variable and takes the number
 * that the formula writes behind it, 0 for none: which piece of a divided fill, which pane, hardware or edge.
 */
export class VariableCurrentUtil extends NoInstance {
  // --- where the values lie ---

  static getLeaf(part: PartData): PartLeafData | null {
    // Level 2 means the part is the leaf itself, level 1 that it carries a `leaf` field. The cast
    // doesn't check for that field, so VariableLeafUtil.validate may answer 1 only for parts that
    // have it. Other parts have no leaf here and give null.
    const level = VariableLeafUtil.validate(part);
    if (level === 2) return asPart(part, PartCode.LEAF);
    return level ? (part as PartData & { leaf: PartLeafData | null }).leaf : null;
  }

  /** Of the leaf's first sash with glass, or with a screen. */
  static getLeafFillProperty(part: PartData, index: number, kind: FillKind, record: FillRecord, field: string): string {
    return wrap(fillField(fanOfLeaf(VariableCurrentUtil.getLeaf(part), kind), index, record, field));
  }

  static getFanFillProperty(
    part: PartData,
    index: number,
    record: FillRecord,
    field: string,
    isNumber: boolean,
  ): string | number {
    // As a number, a missing value counts as 0, but a text that can't be read as a number becomes
    // NaN.
    const value = fillField(VariableUtil.getFan(part), index, record, field);
    return isNumber ? Number(value ?? 0) : wrap(value);
  }

  static getFanMetalProperty(fan: PartFanData | null, index: number, field: string): string {
    // Both 0 and 1 mean the first piece and 3 means metals[2]. A number beyond the last finds
    // nothing, so undefined goes to wrap.
    const metal = childrenOf(fan, PartCode.METAL_FAN)[Math.max(0, index - 1)];
    return wrap((metal?.profile as Readonly<Record<string, unknown>> | null | undefined)?.[field]);
  }

  static getLayer(fan: PartFanData | null, index: number): LayerData | null {
    const glass = firstGlass(fan);
    if (!glass) return null;
    const { layers, numLayers } = glass;
    // A given number is matched with the layer's own `index`, not with its place in the list.
    // Without one the layer at numLayers - 1 is taken, for example layers[2] when numLayers is 3;
    // if numLayers is 0, that place doesn't exist and the result is null.
    return (index ? layers?.find((layer) => layer.index === index) : layers?.[numLayers - 1]) ?? null;
  }

  static getFanHeight(fan: PartFanData | null, index: number): number {
    if (!fan) return 0;
    // In a sash divided by a rail the number has to be written: 2 reads fillRails[1], while 0
    // would read place -1 and so gives a height of 0. An undivided sash accepts 0 and 1 alike, and
    // any other number gives 0.
    if (fan.rail) return fan.fillRails?.[index - 1]?.realHeight ?? 0;
    return isOnly(index) ? fan.layout.height : 0;
  }

  // --- fill of the part's sash ---

  static blfa(part: PartData, index: number): string | number {
    return VariableCurrentUtil.getFanFillProperty(part, index, 'glass', 'label', false);
  }

  static blfanum(part: PartData, index: number): string | number {
    return VariableCurrentUtil.getFanFillProperty(part, index, 'glass', 'number', false);
  }

  static blfaprc(part: PartData, index: number): string | number {
    return VariableCurrentUtil.getFanFillProperty(part, index, 'glass', 'price', true);
  }

  static stier(part: PartData, index: number): string | number {
    return VariableCurrentUtil.getFanFillProperty(part, index, 'glass', 'numLayers', true);
  }

  static blgy(part: PartData, index: number): string | number {
    return VariableCurrentUtil.getFanFillProperty(part, index, 'technics', 'label', false);
  }

  static blgynum(part: PartData, index: number): string | number {
    return VariableCurrentUtil.getFanFillProperty(part, index, 'technics', 'number', false);
  }

  static blgytpid(part: PartData, index: number): string | number {
    return VariableCurrentUtil.getFanFillProperty(part, index, 'technics', 'basicType', false);
  }

  static ssnum(part: PartData, index: number): string | number {
    return VariableCurrentUtil.getFanFillProperty(part, index, 'profile', 'number', false);
  }

  static swnum(part: PartData, index: number): string | number {
    // Always equal to ssnum, so a change there shows here as well.
    return VariableCurrentUtil.ssnum(part, index);
  }

  // --- fill of the leaf ---

  static zsblfa(part: PartData, index: number): string {
    // The first 'glass' chooses the sash within the leaf, the second the record within that sash's
    // fill.
    return VariableCurrentUtil.getLeafFillProperty(part, index, 'glass', 'glass', 'label');
  }

  static zsblfanum(part: PartData, index: number): string {
    return VariableCurrentUtil.getLeafFillProperty(part, index, 'glass', 'glass', 'number');
  }

  static zsblgy(part: PartData, index: number): string {
    return VariableCurrentUtil.getLeafFillProperty(part, index, 'glass', 'technics', 'label');
  }

  static zsblgytpid(part: PartData, index: number): string {
    return VariableCurrentUtil.getLeafFillProperty(part, index, 'glass', 'technics', 'basicType');
  }

  static zsblgynum(part: PartData, index: number): string {
    return VariableCurrentUtil.getLeafFillProperty(part, index, 'glass', 'technics', 'number');
  }

  static zssw(part: PartData, index: number): string {
    // Reads the same `profile` record as ssnum, but from the leaf's screen sash instead of the
    // part's own sash.
    return VariableCurrentUtil.getLeafFillProperty(part, index, 'yarn', 'profile', 'label');
  }

  static zsswnum(part: PartData, index: number): string {
    return VariableCurrentUtil.getLeafFillProperty(part, index, 'yarn', 'profile', 'number');
  }

  // --- hardware ---

  static wjid(part: PartData, index: number): string {
    return VariableCurrentUtil.getFanMetalProperty(VariableUtil.getFan(part), index, 'id');
  }

  static wjna(part: PartData, index: number): string {
    return VariableCurrentUtil.getFanMetalProperty(VariableUtil.getFan(part), index, 'label');
  }

  static wjnum(part: PartData, index: number): string {
    return VariableCurrentUtil.getFanMetalProperty(VariableUtil.getFan(part), index, 'number');
  }

  static wjtpid(part: PartData, index: number): string {
    return VariableCurrentUtil.getFanMetalProperty(VariableUtil.getFan(part), index, 'materialType');
  }

  // --- panes, and the spacers between them ---

  static blprc(part: PartData, index: number): number {
    return paneOf(part, index)?.price ?? 0;
  }

  static bltpna(part: PartData, index: number): string {
    return wrap(paneOf(part, index)?.materialTypeName);
  }

  static bltpid(part: PartData, index: number): number {
    // A missing pane gives -1, which keeps it apart from a pane whose type is 0. The same holds
    // for the thickness in blhd, whereas blprc falls back to 0.
    return paneOf(part, index)?.materialType ?? -1;
  }

  static blna(part: PartData, index: number): string {
    return wrap(paneOf(part, index)?.label);
  }

  static blhd(part: PartData, index: number): number {
    return paneOf(part, index)?.thickness ?? -1;
  }

  static zkhds(part: PartData, index: number): string {
    return wrap(spacerOf(part, index));
  }

  static zkhd(part: PartData, index: number): number {
    // Takes the spacer as spacerOf finds it, before any wrap, because modnum has to work on the
    // bare text.
    return VariableUtil.modnum(spacerOf(part, index));
  }

  // --- sizes ---

  static dshigh(part: PartData, index: number): number {
    return VariableCurrentUtil.getFanHeight(VariableUtil.getFan(part), index);
  }

  static zsbhigh(part: PartData, index: number): number {
    return VariableCurrentUtil.getFanHeight(fanOfLeaf(VariableCurrentUtil.getLeaf(part), 'glass'), index);
  }

  static zsshigh(part: PartData, index: number): number {
    return VariableCurrentUtil.getFanHeight(fanOfLeaf(VariableCurrentUtil.getLeaf(part), 'yarn'), index);
  }

  /** Of the part's edge, or of an edge of its area; these alone are counted from 0. */
  static len(part: PartData, index: number): number {
    // Parts with an area use the number directly, so 0 is their first edge. Other parts have a
    // single edge, and the number is ignored for them. An edge that isn't there has length 0.
    const edge: EdgeData | null | undefined = isPart(part, PartUtil.AREA_PARTS)
      ? part.area?.edges[index]
      : (part as PartEdgeData).edge;
    return float(edge?.length ?? 0, 2);
  }

  static xlzk({ bom }: PartData): number {
    // Without a bom the factor is 1, which leaves a price multiplied by it unchanged; a discount
    // of 0 is kept as 0.
    return bom?.discount ?? 1;
  }
}

/**
 * Shared by the fill variables of sash and leaf. With a rail, number 2 reads fillRails[1] and 0
 * finds nothing; without one, 0 and 1 read the whole fill. Field names are plain strings behind a
 * cast, so the type checker won't notice a misspelt one: it just yields undefined.
 */
function fillField(fan: PartFanData | null, index: number, record: FillRecord, field: string): unknown {
  const fill = fan?.rail ? fan.fillRails?.[index - 1] : isOnly(index) ? PartUtil.retrieveFillInFan(fan) : null;
  type Records = Partial<Record<FillRecord, SchemeGlassData | TechnicsData | FillRail['profile']>>;
  const found = (fill as Records | null | undefined)?.[record];
  return (found as Readonly<Record<string, unknown>> | null | undefined)?.[field];
}

/**
 * Gives the layer's profile rather than the layer, since price, type, label and thickness are all
 * read from there.
 */
const paneOf = (part: PartData, index: number) =>
  VariableCurrentUtil.getLayer(VariableUtil.getFan(part), index)?.profile ?? null;

/** Without a number the last one, beyond them the nearest. */
function spacerOf(part: PartData, index: number): string {
  // With two spacers, number 5 is cut to 2 and reads spacers[1], while 0 takes the last through
  // at(-1). With an empty list the cut ends at place -1, so the fallback text applies.
  const spacers = firstGlass(VariableUtil.getFan(part))?.glass?.hollowThicknesses ?? [];
  return (index ? spacers[Math.min(Math.max(index, 1), spacers.length) - 1] : spacers.at(-1)) ?? '';
}
