import { AreaCode } from '@edit/codes/AreaCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { JsonMap } from '@edit/framework/records/VO';
import { createView } from '@edit/framework/registries/createView';
import { PartUtil } from '../parts/PartUtil';
import { OpenPlan } from '../plan/OpenPlan';
import type { AreaData } from './AreaData';
import { VertexData } from './VertexData';

/** How near a coordinate must be to count as the one looked for, in mm. */
const ON_AXIS = 0.5;

/** Makes, enters and finds the vertices of the open plan. */
export class VertexUtil extends NoInstance {
  static createData(raw: JsonMap): VertexData {
    const vertex = new VertexData(raw);
    vertex.view = createView('VertexView2D', vertex);
    return vertex;
  }

  static registData(vertex: VertexData): void {
    OpenPlan.data?.vertexes.set(vertex.id, vertex);
  }

  static removeData(vertex: VertexData): void {
    OpenPlan.data?.vertexes.delete(vertex.id);
  }

  /** The vertex with an id. A stored record is entered when its id is new; a known vertex stays as it is. */
  static retrieveData(source: string | JsonMap | null | undefined): VertexData | null {
    const vertexes = OpenPlan.data?.vertexes;
    const id = typeof source === 'object' ? source?.id : source;
    if (!vertexes || id == null || id === '') return null;
    const known = vertexes.get(String(id));
    if (known || typeof source !== 'object') return known ?? null;
    const vertex = VertexUtil.createData(source!);
    VertexUtil.registData(vertex);
    return vertex;
  }

  /** Ids that the plan no longer knows are left out. Null rather than an empty list. */
  static retrieveDatas(ids: readonly string[]): VertexData[] | null {
    const found = ids.map((id) => VertexUtil.retrieveData(id)).filter((vertex) => vertex !== null);
    return found.length ? found : null;
  }

  /** Compares as text: 7 finds "7". */
  static findVerticesInList(list: readonly VertexData[], property: string, value: unknown): VertexData[] {
    return list.filter((vertex) => String((vertex as unknown as JsonMap)[property]) === String(value));
  }

  static findVertexOnAxis(value: number, axis: 'x' | 'y' = 'x'): VertexData | null {
    const vertexes = OpenPlan.data?.vertexes.toArray() ?? [];
    return vertexes.find((vertex) => Math.abs(vertex[axis] - value) < ON_AXIS) ?? null;
  }

  /** Vertices inside a leaf count for the rulers only while the calculation may not move them. */
  static showInRuler(vertex: VertexData): boolean {
    if (!vertex.leaf) return true;
    for (const area of OpenPlan.data?.areas.find('vertex', vertex.id) ?? []) {
      const leaf = PartUtil.retrieveFanByArea(area)?.leaf;
      if (leaf) return !leaf.optimizeEnabled;
    }
    return true;
  }

  /** Each vertex once. Areas of mullions inside a sash are left out with everything below them. */
  static retrieveVerticesInArea(area: AreaData, leafVertices = true): VertexData[] {
    const own = area.vertexes.filter((vertex) => leafVertices || !vertex.leaf);
    const below = (area.children ?? [])
      .filter((child) => child.code !== AreaCode.STICK_FAN)
      .flatMap((child) => VertexUtil.retrieveVerticesInArea(child, leafVertices));
    return [...new Set([...own, ...below])];
  }
}
