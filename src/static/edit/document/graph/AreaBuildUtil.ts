import { EdgeCode } from '@edit/codes/EdgeCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import type { JsonMap } from '@edit/framework/records/VO';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import type { AreaData } from './AreaData';
import type { EdgeArcData } from './EdgeArcData';
import type { EdgeData } from './EdgeData';
import { EdgeUtil } from './EdgeUtil';
import type { VertexData } from './VertexData';

/** Gives new areas their corners and sides. Nothing is entered in the plan. */
export class AreaBuildUtil extends NoInstance {
  /** @param rawOf what the record of a side begins with */
  static enclose(area: AreaData, vertexes: readonly VertexData[], rawOf: (index: number) => JsonMap): void {
    area.vertexes = vertexes;
    area.edges = vertexes.map((p1, index) => {
      const p2 = vertexes[(index + 1) % vertexes.length]!;
      return assign(EdgeUtil.createData({ ...rawOf(index), index }), { p1, p2, area });
    });
  }

  /** Gives an area other sides: edges and corners are numbered as the outline runs. */
  static arrange(area: AreaData, edges: readonly EdgeData[]): void {
    area.edges = edges;
    area.vertexes = edges.map((edge, index) => {
      edge.index = index;
      return edge.p1!;
    });
  }

  /** @param vertexes for each section of the outline the one that it starts at */
  static encloseShape(area: AreaData, vertexes: readonly VertexData[], { sections }: Shape2D): void {
    AreaBuildUtil.enclose(area, vertexes, (index) => ({
      code: ShapeSectionUtil.isArc(sections[index]!) ? EdgeCode.ARC : EdgeCode.LINE,
    }));
    sections.forEach((section, index) => {
      if (!ShapeSectionUtil.isArc(section)) return;
      const edge = area.edges[index] as EdgeArcData;
      edge.clockwise = section.clockwise;
      edge.arcCenter = section.center;
      edge.calculateArcHeight();
    });
  }
}
