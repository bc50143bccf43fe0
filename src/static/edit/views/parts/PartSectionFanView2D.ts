import type { Texture } from 'pixi.js';
import { AreaUtil } from '@edit/calculation/graph/AreaUtil';
import { FanOpenMode } from '@edit/document/codes/FanOpenMode';
import { isPart } from '@edit/document/parts/kinds';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/registry/PartUtil';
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

  /** Another sliding sash in front casts its shadow on the bar. */
  protected override get shadow(): number {
    const { section } = this;
    if (!isPart(section, PartUtil.PLACED_BARS)) return 0;
    const { track, fan, index } = section;
    if (this.selected || track <= 1 || !fan?.area || !FanOpenMode.SLIDES_JUDGE[fan.openMode]) return 0;
    return (index === 1 || index === 3) && AreaUtil.isRectangle(fan.area) ? SHADE * (track - 1) : 0;
  }

  protected override paint(points: readonly PointLike[], colour: Texture | number): void {
    super.paint(points, colour);
    const { shadow } = this;
    if (!shadow) return;
    const [p0, p1, p2, p3] = points as [PointLike, PointLike, PointLike, PointLike];
    const band = [p0, p1, Point.interpolate(p2, p1, shadow), Point.interpolate(p3, p0, shadow)];
    this.outline(this.shape, band).fill({ color: 0x333333, alpha: 0.1 });
  }
}
