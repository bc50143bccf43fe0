/*
 * Holds the walls and keeps them at one common scale. The setter stores the value and passes it to
 * the walls already there; the stored value serves those that are added later.
 */
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { DWSprite } from '../base/DWSprite';
import type { WallView } from './WallView';

/** Walls, each a `WallView`. */
export class WallView2D extends DWSprite {
  override readonly discriminator: readonly string[] = ['IInverseScale'];
  private zoom = 1;

  constructor() {
    super();
    this.mouseEnabled = true;
    // Without this a new wall would keep its own scale until the next zoom.
    this.on('childAdded', (wall) => ((wall as WallView).inverseScale = this.zoom));
  }

  /** Where the heights of the walls are written. */
  get captions(): Rectangle[] {
    return (this.children as WallView[]).flatMap(({ vRuler }) => {
      const { labelBox } = vRuler;
      labelBox.x += vRuler.x;
      return vRuler.text ? [labelBox] : [];
    });
  }

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.zoom;
  }

  set inverseScale(value: number) {
    this.zoom = value;
    for (const wall of this.children as WallView[]) wall.inverseScale = value;
  }
}
