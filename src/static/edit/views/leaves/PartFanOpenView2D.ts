import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { Point } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { GraphicsUtil } from '../canvas/GraphicsUtil';
import { PartFanView2D } from './PartFanView2D';

type Side = 'left' | 'right' | 'up' | 'down';
type Corners = readonly [from: { x: number; y: number }, apex: { x: number; y: number }, to: { x: number; y: number }];

/** Sashes that open into the room. */
const INWARD: ReadonlySet<number> = new Set([
  FanOpenMode.OPEN_LEFT_IN,
  FanOpenMode.OPEN_RIGHT_IN,
  FanOpenMode.OPEN_UP_IN,
  FanOpenMode.OPEN_DOWN_IN,
  FanOpenMode.OPEN_LEFT_UP_IN,
  FanOpenMode.OPEN_RIGHT_UP_IN,
  FanOpenMode.OPEN_LEFT_DOWN_IN,
  FanOpenMode.OPEN_RIGHT_DOWN_IN,
  FanOpenMode.FOLDING_LEFT_IN,
  FanOpenMode.FOLDING_RIGHT_IN,
]);

/** A hinged sash: lines that meet on the side of the hinges, dashed when it opens inward. */
export abstract class PartFanOpenView2D extends PartFanView2D {
  protected abstract readonly hinges: readonly Side[];

  protected override get isTold(): boolean {
    const { leaf, openMode, split, track } = this.fan;
    if (!leaf || track <= 1) return false;
    const all = PartUtil.retrieveFansByLeaf(leaf, split);
    return all.slice(0, all.indexOf(this.fan)).some((other) => other.visible && other.openMode === openMode);
  }

  protected override drawSymbol(bounds: Rectangle, center: Point): void {
    const { shape } = this;
    for (const side of this.hinges) {
      const [from, apex, to] = cornersOf(side, bounds, center);
      if (!INWARD.has(this.fan.openMode)) shape.moveTo(from.x, from.y).lineTo(apex.x, apex.y).lineTo(to.x, to.y);
      else for (const end of [from, to]) GraphicsUtil.drawFittedDash(shape, end, apex, DesignConsts.DASH_WIDTH);
    }
    shape.hairline();
  }
}

function cornersOf(hinge: Side, { left, right, top, bottom }: Rectangle, { x, y }: Point): Corners {
  const at = (px: number, py: number) => ({ x: px, y: py });
  if (hinge === 'left') return [at(right, top), at(left, y), at(right, bottom)];
  if (hinge === 'right') return [at(left, top), at(right, y), at(left, bottom)];
  if (hinge === 'up') return [at(left, bottom), at(x, top), at(right, bottom)];
  return [at(left, top), at(x, bottom), at(right, top)];
}
