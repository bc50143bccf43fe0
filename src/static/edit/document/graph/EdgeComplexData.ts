import { list, record } from '@edit/framework/records/record';
import { EdgeData } from './EdgeData';
import type { VertexData } from './VertexData';
import { VertexUtil } from './VertexUtil';

/** The edge of a polyline mullion, from its first to its last vertex. Its children are its straight segments in order. */
export class EdgeComplexData extends record(EdgeData, {
  /** All vertices of the polyline, both ends included. */
  pIDs: list<string>('pIDs'),
}) {
  /** Those that it was given: a new mullion is worked out before its vertices are in the plan. */
  declare private given: readonly VertexData[] | undefined;

  get ps(): readonly VertexData[] {
    return this.pIDs
      .map((id) => this.given?.find((vertex) => vertex.id === id) ?? VertexUtil.retrieveData(id))
      .filter((vertex) => vertex !== null);
  }

  set ps(value: readonly VertexData[]) {
    this.given = value;
    this.pIDs = value.map((vertex) => vertex.id);
  }
}
