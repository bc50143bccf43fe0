import { AreaUtil } from '@edit/calculation/graph/AreaUtil';
import { FanOpenMode } from '@edit/document/codes/FanOpenMode';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import type { PartSectionFanData } from '@edit/document/parts/PartSectionFanData';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { PartSectionBreakedView2D } from './PartSectionBreakedView2D';

/** Share of a bar that each sash in front of it shades. */
const SHADE = 0.2;

/** A bar of a sash. It can't be pressed: the sash is chosen as a whole. */
export class PartSectionFanView2D extends PartSectionBreakedView2D {
  constructor(part: PartSectionData | null = null) {
    super(part);
    this.mouseEnabled = false;
    this.mouseChildren = false;
  }

  override draw(points: readonly PointLike[]): void {
    super.draw(points);
    if (!this.isBehind()) return;
    const [p0, p1, p2, p3] = points as [PointLike, PointLike, PointLike, PointLike];
    const depth = SHADE * (this.section.track - 1);
    const band = [p0, p1, Point.interpolate(p2, p1, depth), Point.interpolate(p3, p0, depth)];
    this.outline(this.shape, band).fill({ color: 0x333333, alpha: 0.1 });
  }

  /** Whether another sliding sash casts its shadow on the bar. */
  private isBehind(): boolean {
    const { track, fan, index } = this.section as PartSectionFanData;
    if (this.selected || track <= 1 || !fan?.area || !FanOpenMode.SLIDES_JUDGE[fan.openMode]) return false;
    return (index === 1 || index === 3) && AreaUtil.isRectangle(fan.area);
  }
}
