import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Ruler } from '../rulers/Ruler';
import { CTTextField } from './CTTextField';
import { DWSprite } from './DWSprite';
import { H5Shape } from './H5Shape';
import { H5Sprite } from './H5Sprite';

/** Of an angle's text, so that it comes out smaller than the points. */
const ANGLE_SCALE = 0.25;

/**
 * The board on which outlines of frames, mullions and walls are drawn point by point. It covers the whole sketch, so that
 * every press reaches the drawing tool.
 */
export class FreeCanvas extends DWSprite {
  private readonly background = new H5Shape();
  /** Sizes of the segments. */
  readonly rulers = Object.assign(new H5Sprite(), { label: 'rulers' });
  readonly angles = new H5Sprite();
  /** The segments, with a view for each point. */
  readonly points = new H5Sprite();
  /** The segment that follows the pointer. */
  readonly virtual = new H5Sprite();
  readonly virtualRuler = new Ruler();
  readonly virtualAngle = new CTTextField();
  private scaled = 1;

  constructor() {
    super();
    this.mouseEnabled = true;
    this.background.mouseEnabled = true;
    this.background.rect(0, 0, DesignConsts.SKETCH_W, DesignConsts.SKETCH_H).fill({ color: 0xf0f0f0, alpha: 0.4 });
    this.rulers.mouseChildren = false;
    this.virtual.mouseChildren = false;
    this.virtualRuler.visible = false;
    this.virtualAngle.visible = false;
    this.virtual.addChild(this.virtualRuler, this.virtualAngle);
    this.addChild(this.background, this.rulers, this.angles, this.points, this.virtual);
  }

  get inverseScale(): number {
    return this.scaled;
  }

  set inverseScale(value: number) {
    this.scaled = value;
    for (const point of this.points.children) point.scale.set(value);
    this.virtualAngle.scale.set(ANGLE_SCALE * value);
  }
}
