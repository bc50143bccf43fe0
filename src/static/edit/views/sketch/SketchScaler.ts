import { MathUtil } from '@edit/geometry/MathUtil';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { Scaler } from '../pointer/Scaler';
import { GAP, roomBeside } from './roomBeside';

/** Until the drawing is asked for its size again, in ms. */
const RETRY = 300;
/** A drawing is shown at this zoom at most, else small windows would look as large as others. */
const CLOSEST = 0.5;
/** A design that needs it is shown from farther away than the whole sketch, by this factor at most. */
const FARTHEST = 0.2;
/** A drawing may reach so far below a panel and still be in sight, in pixels. */
const NEARLY = 8;

/** Shows the sketch, and fits its drawing between the panels that stand over it. */
export class SketchScaler extends Scaler {
  /** Where the last fit has led. */
  private fitted = '';

  /** Shows the whole drawing, as large as it fits between the panels, as soon as it has a size. */
  fixToCenter(animate = true): void {
    const clip = this.logics.sketch.getClipInfo();
    if (!clip) return;
    const { x, y } = RectangleUtil.getCenter(clip);
    if (Number.isNaN(x + y)) return void setTimeout(() => this.fixToCenter(animate), RETRY);
    const { x: left, y: top, width, height } = roomBeside(this.size);
    const fit = (room: number): void => {
      if (clip.width && clip.height) this.aimScale = Math.min(room / clip.width, height / clip.height, CLOSEST);
      this.aimScale = MathUtil.clamp(this.aimScale, FARTHEST * this.minScale, this.maxScale);
    };
    fit(width);
    const overhang = this.sillOverhang(clip);
    fit(width - overhang);
    this.aimX = left + (width + overhang) / 2 - x * this.aimScale;
    this.aimY = top + height / 2 - y * this.aimScale;
    if (this.aimScale >= this.minScale) this.restrictXY();
    this.fitted = this.aim;
    this.apply(animate);
  }

  /** How much more room the height of the sill takes, in pixels: its letters keep their size at every zoom. */
  private sillOverhang({ left }: RectangleLike): number {
    const { asist, frameWall } = this.views.sketch ?? {};
    const reach = (frameWall?.captions ?? []).map(
      ({ right, width }) => width / asist!.inverseScale - (right - left) * this.aimScale,
    );
    return Math.max(0, ...reach.map((pixels) => pixels + GAP.right - GAP.left));
  }

  /** Does work that may change the size of the drawing. If all of it was in sight before, it is afterwards. */
  keepInSight<T>(work: () => T): T {
    const { isWhole } = this;
    const result = work();
    if (isWhole && !this.isWhole) this.fixToCenter();
    return result;
  }

  /** Whether the drawing lies between the panels. */
  private get isWhole(): boolean {
    const clip = this.logics.sketch.getClipInfo();
    const room = roomBeside(this.size);
    const { aimScale: scale, aimX, aimY } = this;
    return (
      aimX + clip.left * scale >= room.left - NEARLY &&
      aimX + clip.right * scale <= room.right + NEARLY &&
      aimY + clip.top * scale >= room.top - NEARLY &&
      aimY + clip.bottom * scale <= room.bottom + NEARLY
    );
  }

  private get aim(): string {
    return [this.aimScale, this.aimX, this.aimY].join();
  }

  /** Fits the drawing after a panel beside it has opened or closed, unless the user has moved the view since. */
  refit(): void {
    if (this.aim === this.fitted) this.fixToCenter();
  }
}
