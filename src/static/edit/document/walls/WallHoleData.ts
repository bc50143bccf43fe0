/*
 * Reads the sections of a hole as an outline and shifts it by the configured data offsets.
 */
import { DWConfig } from '@edit/framework/session/DWConfig';
import { Geom2DUtil } from '@edit/geometry/plane/Geom2DUtil';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import { OutLineData } from './OutLineData';
import type { RawSection } from './readOutline';

/** A hole in a measured wall, where it lies on the sketch. */
export class WallHoleData extends OutLineData {
  constructor(sections: readonly RawSection[] | null = null) {
    super(sections && { outLine: sections });
  }

  protected override take(shape: Shape2D): void {
    const { dataOffSetX, dataOffSetY } = DWConfig.instance;
    // Has to come before the base `take`, which derives the bounds: with an offset of 100, a
    // corner at x 50 counts as 150.
    Geom2DUtil.move(shape, dataOffSetX, dataOffSetY);
    super.take(shape);
  }
}
