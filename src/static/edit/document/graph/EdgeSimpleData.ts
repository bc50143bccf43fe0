/*
 * Extends the edge record with a flag and a list of vertex ids, from which the vertices are looked
 * up on each read.
 */
import { flag, list, record } from '@edit/framework/records/record';
import { EdgeData } from './EdgeData';
import type { VertexData } from './VertexData';
import { VertexUtil } from './VertexUtil';

/** An edge in one piece. */
export class EdgeSimpleData extends record(EdgeData, {
  tendComplex: flag('tendComplex'),
  vertexIDs: list<string>('vertexIDs'),
}) {
  get vertices(): VertexData[] | null {
    return VertexUtil.retrieveDatas(this.vertexIDs);
  }
}
