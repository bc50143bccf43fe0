/*
 * Builds the labels that stand beside leaves, fills, rail pieces and corner posts, and keeps them
 * in the lists of the open plan. The create methods link a new text to its part and work out its
 * position, but don't enter it; it can be found by part only once `add` has put it into the list
 * for its code. Lookups and changes go through `OpenPlan.data`, so without an open plan nothing is
 * found and nothing is entered.
 */
import type { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import { FanType } from '@edit/codes/FanType';
import { childrenOf } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import type { FillRail } from '@edit/document/rails/FillRail';
import { PartTextCornerData } from '@edit/document/texts/PartTextCornerData';
import { PartTextFillRailData } from '@edit/document/texts/PartTextFillRailData';
import { PartTextGlassData } from '@edit/document/texts/PartTextGlassData';
import { PartTextLeafData } from '@edit/document/texts/PartTextLeafData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { assign } from '@edit/framework/records/assign';
import { TextPlaceUtil } from './TextPlaceUtil';

type PartText = PartTextCornerData | PartTextFillRailData | PartTextGlassData | PartTextLeafData;

/** Where the open plan has texts like this one. */
function listOf(text: PartText): KeyedCollection<PartText> | undefined {
  const plan = OpenPlan.data;
  // Keyed by the `code` of the text. A code without an entry here gives undefined, and `add` and
  // `remove` then pass over the text silently.
  const lists: Readonly<Record<string, object | undefined>> = {
    cornerText: plan?.cornerTexts,
    fillRailText: plan?.fillRailTexts,
    glassText: plan?.glassTexts,
    leafText: plan?.leafTexts,
  };
  return lists[text.code] as KeyedCollection<PartText> | undefined;
}

/** The texts beside the parts of the open plan: makes them in their places, enters and finds them. */
export class PartTextUtil extends NoInstance {
  /**
   * Nulls are skipped, so the result of `createLeaf` or `createCorner` can be handed over
   * unchecked.
   */
  static add(...texts: readonly (PartText | null)[]): void {
    for (const text of texts) if (text) listOf(text)?.set(text.id, text);
  }

  static remove(...texts: readonly (PartText | null)[]): void {
    for (const text of texts) if (text) listOf(text)?.delete(text.id);
  }

  // --- remarks of opening leaves ---

  /** None for a fixed light, nor without a remark. */
  static createLeaf(leaf: PartLeafData): PartTextLeafData | null {
    if (leaf.type !== LeafType.ACTIVE) return null;
    // Writes to the leaf itself: once the template's remark is copied, it counts as the leaf's
    // own, and the template is asked again only while that is empty.
    if (!leaf.planeRemark) leaf.planeRemark = (leaf.template as TemplateLeafData | null)?.planeRemark ?? '';
    if (!leaf.planeRemark) return null;
    const text = assign(new PartTextLeafData({ type: 'leaf', label: leaf.planeRemark }), { leaf });
    // Centred across the leaf and 0.3 of the way down: with a top of 100 and a bottom of 1100, y
    // becomes 400. Without an area the text keeps the position it was constructed with.
    if (leaf.area) TextPlaceUtil.placeLeaf(text, leaf.area.bounds);
    return text;
  }

  static getLeaf(leaf: PartLeafData): PartTextLeafData | null {
    return OpenPlan.data?.leafTexts.find('leafID', leaf.id)[0] ?? null;
  }

  // --- names of glass and screens ---

  static createGlass(glass: PartFillData): PartTextGlassData {
    const text = assign(new PartTextGlassData({ type: 'glass' }), { glass });
    // Has to follow the assignment, since the place is worked out from `text.glass`.
    TextPlaceUtil.placeGlass(text);
    return text;
  }

  static getGlasses(fill: PartFillData): PartTextGlassData | null {
    return OpenPlan.data?.glassTexts.find('glassID', fill.id)[0] ?? null;
  }

  /** The glasses of the leaf's fixed and glazed sashes. */
  static getFanGlasses(leaf: PartLeafData): PartGlassData[] {
    const types: number[] = [FanType.BRIGHT, FanType.GLASS];
    const fans = childrenOf(leaf, PartCode.FAN).filter((fan) => types.includes(fan.type));
    return fans.flatMap((fan) => childrenOf(fan, PartCode.GLASS));
  }

  // --- labels of the pieces of a divided fill ---

  static createFillRail(fillRail: FillRail): PartTextFillRailData {
    const text = assign(new PartTextFillRailData({ type: 'fillRail' }), { fan: fillRail.fan, fillRail });
    // Reads `text.fillRail`, so the link must be set first. The text isn't moved if its sash has
    // no area.
    TextPlaceUtil.placeFillRail(text);
    return text;
  }

  static getFillRails(fillRails: readonly FillRail[]): PartTextFillRailData[] {
    // Copied into a new array, so callers can reorder or shorten the result freely.
    return [...(OpenPlan.data?.fillRailTexts.find('fillRailID', ...fillRails.map(({ id }) => id)) ?? [])];
  }

  // --- labels of corner posts ---

  /** At the right or lower end of the post; none for a post without ends. */
  static createCorner(corner: PartCornerData): PartTextCornerData | null {
    const { p1, p2 } = corner.edge ?? {};
    if (!p1 || !p2) return null;
    // Works whichever way the edge runs, as y grows downwards: an upright post from (50, 900) to
    // (50, 100) gives (50, 900), a level one from (0, 20) to (600, 20) gives (600, 20).
    const place = { x: Math.max(p1.x, p2.x), y: Math.max(p1.y, p2.y) };
    return assign(new PartTextCornerData({ type: 'corner', ...place }), { corner });
  }

  static getCorner(corner: PartCornerData): PartTextCornerData | null {
    return OpenPlan.data?.cornerTexts.find('cornerID', corner.id)[0] ?? null;
  }
}
