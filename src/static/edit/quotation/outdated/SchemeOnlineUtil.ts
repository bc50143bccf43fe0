import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import { SchemeType } from '@edit/codes/SchemeType';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** What users call a design, and the parts that are drawn in red once it is gone. */
const NAMES = {
  [SchemeType.FRAME]: ['框', '框'],
  [SchemeType.STICK]: ['梃', '梃'],
  [SchemeType.LEAF]: ['总扇', '扇'],
} as const;

const WITHDRAWN = 1;

/** Tells the user which designs of a plan the catalog doesn't offer any more. */
export class SchemeOnlineUtil extends NoInstance {
  /** The notice for a frame, mullion or leaf whose design is gone; null when the design is still there. */
  static describe(type: keyof typeof NAMES, id: string): string | null {
    const scheme = SchemeUtil.retrieveData(id, type);
    const [design, part] = NAMES[type];
    const advice = `请替换方案中标为红色的${part}！`;
    if (!scheme) return `ID为“${id}”的${design}方案已删除，${advice}`;
    return scheme.ispublish ? null : `ID为“${id}”，名称为“${scheme.label}”的${design}方案已下线，${advice}`;
  }

  static describeCorner({ bale, bom, scheme, schemeID }: PartCornerData): string | null {
    const advice = `请替换方案中“${bale}”转角料方案！`;
    if (!scheme) return `系列下ID为“${schemeID}”的转角料方案已在-${bom?.label ?? ''}-系列下移除，${advice}`;
    const { id, isUse, label } = scheme as SchemeBomCornerData;
    return isUse === WITHDRAWN ? `ID为“${id}”，名称为“${label}”的转角料方案已下线，${advice}` : null;
  }
}
