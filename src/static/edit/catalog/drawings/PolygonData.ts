import { num, record } from '@edit/framework/records/record';
import { type JsonMap, VO } from '@edit/framework/records/VO';
import { flatGroups } from './flatGroups';
import { PointData } from './PointData';

/** A polyline of a drawing. It is stored with y pointing up and held with y pointing down. */
export class PolygonData extends record(VO, { num: num('mun', 0) }) {
  declare vertices: PointData[];

  constructor(raw?: object | string | null) {
    super(raw, 'polygon');
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const flat = this.getProperty('vertex', 'list') as readonly unknown[];
    this.vertices = flatGroups(flat, 2).map(([x, y]) => new PointData({ x, y: 0 - y! }));
  }

  override toJSONObject(): JsonMap {
    return { ...super.toJSONObject(), vertex: this.vertices.flatMap(({ x, y }) => [x, 0 - y]) };
  }
}
