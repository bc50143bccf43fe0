import { list, record } from '@edit/framework/records/record';
import { EdgeData } from './EdgeData';
import type { VertexData } from './VertexData';
import { VertexUtil } from './VertexUtil';

/** The edge of a polyline mullion, from its first to its last vertex. Its children are its straight segments in order. */
export class EdgeComplexData extends record(EdgeData, {
  /** All vertices of the polyline, both ends included. */
  pIDs: list<string>('pIDs'),
}) {
  get ps(): readonly VertexData[] {
    return VertexUtil.retrieveDatas(this.pIDs) ?? [];
  }

  set ps(value: readonly VertexData[]) {
    this.pIDs = value.map((vertex) => vertex.id);
  }
}
