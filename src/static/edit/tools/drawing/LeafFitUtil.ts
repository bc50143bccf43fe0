import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import { AreaCode } from '@edit/codes/AreaCode';
import { isPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { PartTextGlassData } from '@edit/document/texts/PartTextGlassData';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** Which openings a leaf of the catalog can fill. */
export class LeafFitUtil extends NoInstance {
  /**
   * The opening that a place on the canvas stands for: an empty one, or one whose fixed light is to make way.
   * @param shown what the view there shows
   * @returns none where nothing can be filled, and for a sash or the same design `null`: there a click means nothing
   */
  static findArea(shown: unknown, scheme: SchemeLeafData | null): AreaData | null | undefined {
    if (shown instanceof AreaData) return shown;
    const leaf = LeafFitUtil.findLeaf(shown);
    if (!leaf) return undefined;
    return leaf.type === LeafType.ACTIVE || (scheme && leaf.schemeID === scheme.id) ? null : leaf.area;
  }

  /** Whether a sash of another design is in the way, which only the user may take out. */
  static isTaken(shown: unknown, scheme: SchemeLeafData): boolean {
    const leaf = LeafFitUtil.findLeaf(shown);
    return leaf?.type === LeafType.ACTIVE && leaf.schemeID !== scheme.id;
  }

  private static findLeaf(shown: unknown): PartLeafData | null {
    const part = shown instanceof PartTextGlassData ? shown.glass : shown;
    if (!(part instanceof PartData)) return null;
    return isPart(part, PartCode.LEAF) ? part : PartUtil.retrieveLeafByChild(part);
  }

  /** Why the leaf can't fill the opening; nothing when it can. */
  static refuse(scheme: SchemeLeafData, area: AreaData): string | null {
    const product = area.frame?.product;
    if (product !== scheme.product)
      return `当前扇所属的产品为：${scheme.product?.label ?? ''}，不属于当前框所属的产品“${product?.label ?? ''}”，不能添加到该框内！`;
    const sides = area.edges.length;
    if (sides !== scheme.numEdges)
      return scheme.part?.shape === 'free' ? null : `棱数为${sides}，请使用多边固定亮方案！`;
    if (area.hasCurve && scheme.category !== LeafType.BRIGHT) return '包含弧形棱的区域只能加入固定扇！';
    if (scheme.category === LeafType.ACTIVE && !AreaUtil.isRectangle(area)) return '活动扇只能加在矩形区域！';
    return null;
  }

  /** An opening of its own: not divided any further, and not inside a sash. */
  static checkIsSub(this: void, area: AreaData): boolean {
    return area.code !== AreaCode.STICK_FAN && !area.leaf && !area.numChildren;
  }

  static checkFitLeaf(scheme: SchemeLeafData, area: AreaData): boolean {
    return !area.hasLeafOrFan && LeafFitUtil.refuse(scheme, area) === null;
  }
}
