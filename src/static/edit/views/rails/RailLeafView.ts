import type { Container, FederatedPointerEvent } from 'pixi.js';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { CanvasHost } from '../canvas/CanvasHost';
import { Scaler } from '../pointer/Scaler';
import { RailLeafContent } from './RailLeafContent';
import { RailRuler } from './RailRuler';

const LEAST_ZOOM = 0.2;
const LARGEST_ZOOM = 2;
/** Small ones aren't blown up. */
const CLOSEST = 0.5;
/** Around the sashes, in pixels: captions stand below. */
const MARGIN = { side: 16, above: 16, below: 84 };
/** Left of them, for their heights and those of their panes, in mm. */
const RULERS = 2 * DesignConsts.THICKNESS_RULER;

/** A leaf on the canvas of the rail dialog. */
export class RailLeafView extends CanvasHost {
  readonly scaler: Scaler;
  readonly sketch = new RailLeafContent();

  constructor(canvas: HTMLCanvasElement) {
    super(canvas, { backgroundColor: 0, backgroundAlpha: 0 }); // another colour would shine through all that is drawn
    this.scaler = new Scaler(canvas);
    this.scaler.content = this.sketch;
    this.stage.addChild(this.scaler);
    this.stage.eventMode = 'static';
    this.stage.on('click', this.takeClick, this);
    this.stage.on('tap', this.takeClick, this);
    this.updateDisplayList(window.innerWidth, window.innerHeight);
  }

  /** A double click on the height of a pane asks for another one. */
  private takeClick(event: FederatedPointerEvent): void {
    const { target } = event as { readonly target: object };
    if (this.isSecond(event) && target instanceof RailRuler) ReferLogics.instance.ruler.inputRail(target);
    else this.sketch.part_clickHandler({ target });
  }

  /** Tells of clicks. */
  get stage(): Container {
    return this.app.stage;
  }

  play(leaf: PartLeafData): void {
    this.sketch.play(leaf);
    this.scaler.update();
    this.scaler.maxScale = LARGEST_ZOOM;
    this.scaler.minScale = LEAST_ZOOM;
  }

  /** Shows the sashes as large as they fit. @param room between the panels, in pixels */
  fit({ left, top, width, height }: Rectangle): void {
    const { scaler, sketch } = this;
    const [across, down] = [width - 2 * MARGIN.side, height - MARGIN.above - MARGIN.below];
    const scale = Math.min(across / (sketch.shown.width + RULERS), down / sketch.shown.height, CLOSEST);
    scaler.minScale = Math.min(LEAST_ZOOM, scale); // wide ones may need more room than a small screen has
    scaler.scaleTo(scale);
    const { x, y } = RectangleUtil.getCenter(sketch.shown);
    const [dx, dy] = [left + width / 2 - scaler.width / 2, top + MARGIN.above + down / 2 - scaler.height / 2];
    scaler.centerTo(x - RULERS / 2 - dx / scaler.contentScale, y - dy / scaler.contentScale);
  }

  stop(): void {
    this.sketch.stop();
  }

  updateDisplayList(width: number, height: number): void {
    this.scaler.width = width;
    this.scaler.height = height;
  }

  get touchMode(): boolean {
    return this.scaler.touchMode;
  }

  set touchMode(value: boolean) {
    this.scaler.touchMode = value;
  }
}
