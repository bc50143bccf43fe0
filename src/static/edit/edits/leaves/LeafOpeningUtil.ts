import type { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import type { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { AreaSplitUtil } from '../mullions/AreaSplitUtil';
import { BarCutUtil } from '../sashBars/BarCutUtil';

/** What a leaf and its sashes have in the plan besides parts: openings side by side, and areas for mullions in a sash. */
export class LeafOpeningUtil extends NoInstance {
  /** Sashes side by side need openings of their own. None for a leaf that isn't divided. */
  static divide(area: AreaData, template: TemplateLeafData): AreaData[] {
    if (!(template.numSplits > 1) || !AreaUtil.isRectangle(area)) return [];
    const { edges, areas } = AreaSplitUtil.divideLeaf(area, template);
    for (const { p1, p2 } of edges) for (const end of [p1, p2]) VertexUtil.registData(end!);
    for (const edge of edges) EdgeUtil.registData(edge);
    for (const opening of areas) AreaUtil.registData(opening, { vertices: false });
    area.splits = [...area.splits, ...edges];
    return areas;
  }

  /** Makes one opening of a divided leaf's area again. */
  static join(area: AreaData): void {
    for (const opening of area.children ?? []) {
      AreaUtil.removeData(opening, { vertices: false, deep: true });
      for (const vertex of opening.vertexes) if (vertex.leaf) VertexUtil.removeData(vertex);
    }
    for (const line of area.splits) EdgeUtil.removeData(line);
    area.splits = [];
  }

  static registStickFanArea({ areaStickFan }: PartFanData): void {
    if (areaStickFan) AreaUtil.registData(areaStickFan, { vertices: false });
  }

  /** The mullions in a sash go with its parts; their edges divide this area. */
  static removeStickFanArea(fan: PartFanData): void {
    if (!fan.areaStickFan) return;
    BarCutUtil.removeEdges(fan);
    for (const edge of AreaUtil.retrieveAllEdges(fan.areaStickFan)) EdgeUtil.removeData(edge);
    AreaUtil.removeAreaStickFan(fan);
  }
}
