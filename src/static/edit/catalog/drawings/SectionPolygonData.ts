import { VO } from '@edit/framework/records/VO';
import { Point } from '@edit/geometry/plane/Point';
import { flatGroups } from './flatGroups';

/** An outline of a profile's cross-section, in mm. Drawings have y pointing up, the editor down. */
export class SectionPolygonData extends VO {
  declare vertexes: readonly Point[];

  constructor(raw?: object | string | null) {
    super(raw, 'polygon');
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const flat = this.getProperty('vertex', 'list') as readonly unknown[];
    this.vertexes = flatGroups(flat, 2).map(([x, y]) => new Point(x, 0 - y!));
  }
}
