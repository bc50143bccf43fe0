import type { TemplateFanData } from '@edit/catalog/templates/TemplateFanData';
import type { PartFanData } from '@edit/document/parts/PartFanData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** Makes sashes. */
export class FanUtil extends NoInstance {
  /** @param numEdges sides of a free shape, which gets its bars and hardware once for each of them */
  static createData(template: TemplateFanData, deep = true, numEdges = 4): PartFanData {
    const fan = PartUtil.construct(template.code, template.generatePartRaw()) as PartFanData;
    const free = template.shape === 'free';
    const children = (deep && template.children) || [];
    PartUtil.createChildren(fan, children, numEdges, 'S', (child) => free && !PartUtil.AREA_PARTS.has(child.code));
    return fan;
  }
}
