import { VO } from '@edit/framework/records/VO';
import { Point } from '@edit/geometry/plane/Point';

/** An outline of a profile's cross-section, in mm. Drawings have y pointing up, the editor down. */
export class SectionPolygonData extends VO {
  declare vertexes: readonly Point[];

  constructor(raw?: object | string | null) {
    super(raw, 'polygon');
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const flat = this.getProperty('vertex', 'list') as readonly number[];
    const vertexes: Point[] = [];
    for (let i = 0; i + 1 < flat.length; i += 2) vertexes.push(new Point(Number(flat[i]), 0 - Number(flat[i + 1])));
    this.vertexes = vertexes;
  }
}
