import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { isPart } from '@edit/codes/kinds';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { H5Shape } from '../canvas/H5Shape';
import { PartSectionBreakedView2D } from '../parts/PartSectionBreakedView2D';

/** Share of a bar that each sash in front of it shades. */
const SHADE = 0.2;

/** A bar of a sash. It can't be pressed: the sash is chosen as a whole. */
export class PartSectionFanView2D extends PartSectionBreakedView2D {
  private shade: H5Shape | null = null;

  constructor(part: PartSectionData | null = null) {
    super(part);
    this.mouseEnabled = false;
    this.mouseChildren = false;
  }

  protected override show(points: readonly PointLike[] | null): void {
    super.show(points);
    const { shadow } = this;
    if (!points || !shadow) this.shade?.clear();
    else {
      const [p0, p1, p2, p3] = points as [PointLike, PointLike, PointLike, PointLike];
      const band = [p0, p1, Point.interpolate(p2, p1, shadow), Point.interpolate(p3, p0, shadow)];
      const shade = (this.shade ??= this.shape.addChild(new H5Shape()));
      shade.redrawOutline(band, [], () => shade.fill({ color: 0x333333, alpha: 0.1 }));
    }
  }

  /** How much of the bar another sliding sash in front shades, as a share of its width. */
  private get shadow(): number {
    const { section } = this;
    const { track } = section;
    if (this.selected || track <= 1 || !isPart(section, PartUtil.PLACED_BARS)) return 0;
    const { fan, index } = section;
    if (!fan?.area || !FanOpenMode.SLIDES_JUDGE[fan.openMode]) return 0;
    return (index === 1 || index === 3) && AreaUtil.isRectangle(fan.area) ? SHADE * (track - 1) : 0;
  }
}
