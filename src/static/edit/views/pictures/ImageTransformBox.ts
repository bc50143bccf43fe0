import type { FederatedPointerEvent } from 'pixi.js';
import type { ImageState } from '@edit/edits/pictures/ImageChangeCommand';
import { assign } from '@edit/framework/records/assign';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { DWSprite } from '../canvas/DWSprite';
import { keepSelection } from '../handles/keepSelection';
import { PickArea } from '../handles/PickArea';
import { Drag, type DragSteps } from '../pointer/Drag';
import type { PartImageView2D } from './PartImageView2D';

const RED = 0xff0000;
/** Of a handle, in pixels; fingers need more room than what is drawn. */
const SIZE = 12.8;
const REACH = 40;
const SMALLEST = 0.02;
/** A photo in front of the design lets it shine through. */
const CLEAR = 0.7;
const PHOTO = '2';

/**
 * The handles around a picture on the sketch. Its area moves it, the round handle turns it and the others scale it, about
 * its middle. As long as it has them, the picture lies in front of the design.
 */
export class ImageTransformBox extends DWSprite {
  target: PartImageView2D | null = null;
  private readonly area = new PickArea();
  private readonly handles = [false, true, false, false].map((isRound) => this.createHandle(isRound));
  private zoom = 1;

  constructor() {
    super();
    this.visible = false;
    this.area.mouseEnabled = true;
    this.area.cursor = 'move';
    this.area.on('pointerdown', (press: FederatedPointerEvent) => Drag.start(press, this.move(this.target!)));
    this.addChild(this.area, ...this.handles);
  }

  /** 1 / zoom, within the limits of handles. */
  get inverseScale(): number {
    return this.zoom;
  }

  set inverseScale(value: number) {
    this.zoom = value;
    this.update();
  }

  /** Puts the handles around a picture, or takes them off. */
  select(view: object | null): void {
    if (this.target !== view) this.release();
    const target = (this.target = view as PartImageView2D | null);
    if (target) this.views.sketch?.topImage.addChildAt(target, 0);
    if (target?.data?.sourceType === PHOTO) target.alpha = CLEAR;
    this.update();
    this.views.sketch?.updateTexts(); // the outline of one behind the design
  }

  /** Photos go back behind the design. */
  private release(): void {
    const { target } = this;
    if (!target || target.destroyed || target.data?.sourceType !== PHOTO) return;
    target.alpha = 1;
    if (target.parent) this.views.sketch?.image.addChild(target);
  }

  /** The picture has another place or size. */
  update(): void {
    const { area, handles, target, zoom } = this;
    this.visible = Boolean(target?.parent);
    if (!target || !this.visible) return;
    const { corners } = target;
    area.data = target.data; // a click selects the picture below
    area.clear().poly(corners).fill({ color: 0x00ff00, alpha: 0.04 }).hairline(RED);
    handles.forEach((handle, i) => {
      handle.position.copyFrom(corners[i]!);
      handle.rotation = target.rotation;
      handle.scale.set(zoom);
    });
  }

  private createHandle(isRound: boolean): DWSprite {
    const handle = assign(new DWSprite(), { mouseEnabled: true, cursor: isRound ? 'grab' : 'nwse-resize' });
    handle.rect(-REACH / 2, -REACH / 2, REACH, REACH).fill({ color: 0, alpha: 0 });
    if (isRound) handle.circle(0, 0, SIZE * 0.66);
    else handle.rect(-SIZE / 2, -SIZE / 2, SIZE, SIZE);
    handle.fill(0xf0f0f0).stroke({ width: 1, color: RED });
    keepSelection(handle);
    handle.on('pointerdown', (press: FederatedPointerEvent) => {
      const { position } = handle;
      const from = { x: position.x, y: position.y };
      Drag.start(press, isRound ? this.turn(this.target!, from) : this.stretch(this.target!, from));
    });
    return handle;
  }

  // --- gestures ---

  private move(view: PartImageView2D): DragSteps {
    const old = stateOf(view);
    return {
      views: [view],
      show: () => this.update(),
      end: () => this.update(),
      drop: ({ x, y }) => this.change(view, old, { ...old, x: old.x + x, y: old.y + y }),
    };
  }

  private turn(view: PartImageView2D, from: PointLike): DragSteps {
    const old = stateOf(view);
    const start = Point2DUtil.angle(old, from);
    return this.follow(view, (at) => ({ ...old, rotation: old.rotation + Point2DUtil.angle(old, at) - start }));
  }

  private stretch(view: PartImageView2D, from: PointLike): DragSteps {
    const old = stateOf(view);
    const start = Point2DUtil.distance(old, from);
    return this.follow(view, (at) => {
      return { ...old, scale: Math.max((old.scale * Point2DUtil.distance(old, at)) / start, SMALLEST) };
    });
  }

  /** @param stateAt how the picture lies when the pointer is there */
  private follow(view: PartImageView2D, stateAt: (at: PointLike) => ImageState): DragSteps {
    const old = stateOf(view);
    const show = ({ rotation, scale }: ImageState): void => {
      view.rotation = rotation;
      view.scale.set(scale);
      this.update();
    };
    return {
      show: (_way, at) => show(stateAt(at)),
      end: () => show(old),
      drop: (_way, at) => this.change(view, old, stateAt(at)),
    };
  }

  private change(view: PartImageView2D, old: ImageState, cur: ImageState): void {
    this.logics.image.imageChange(view, { old, cur });
  }
}

const stateOf = ({ rotation, scale, x, y }: PartImageView2D): ImageState => ({ x, y, rotation, scale: scale.x });
