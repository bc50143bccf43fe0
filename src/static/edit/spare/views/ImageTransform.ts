import { Container } from 'pixi.js';
import type { Panels } from '@edit/framework/registries/Panels';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { H5Sprite } from '@edit/views/canvas/H5Sprite';

/** Settings of handles around a picture. It draws none itself. */
export class ImageTransform extends Container {
  static readonly DEFAULT_MIN_SCALE = 0.1;
  static readonly DEFAULT_MAX_SCALE = 10;

  minScale = ImageTransform.DEFAULT_MIN_SCALE;
  maxScale = ImageTransform.DEFAULT_MAX_SCALE;
  handleRadius = 5;
  handleOutlineColor = 0x000000;
  handleFillColor = 0xffffff;
  handleOutlineThickness = 0.5;
  boundingBoxOutlineColor = 0x5555ff;
  boundingBoxOutlineThickness = 2;
  enabled = false;
  bringTargetToTop = true;
  showInterestingStuff = false;
  currentImage: object | null = null;
  dragArea: object | null = null;
  inverseScale = 1;

  get noActiveTarget(): boolean {
    return false;
  }

  get canTransform(): boolean {
    return true;
  }

  get localCenter(): null {
    return null;
  }

  get sketch(): Panels['sketch'] | undefined {
    return ReferViews.instance.sketch;
  }

  genDefaultHandle(): H5Sprite {
    return new H5Sprite();
  }

  genHandlePH(): H5Sprite {
    return new H5Sprite();
  }

  // Pictures on the sketch have a transform box of their own; what would move handles here is empty.
  registerSprite(): void {}
  deregisterSprite(): void {}
  activateSprite(): void {}
  selectSprite(): void {}
  updateAfterChange(): void {}
  conformToSprite(): void {}
  buildHandles(): void {}
  redrawHandles(): void {}
  redrawUI(): void {}
  drawDefaulthandle(): void {}
  updateHandles(): void {}
  hideHandlers(): void {}
  showHandlers(): void {}
  disableHandlers(): void {}
  enableHandlers(): void {}
  onDispObjMDown(): void {}
  onROver(): void {}
  onROut(): void {}
  onMDown(): void {}
  onStageMMove(): void {}
  onStageMUp(): void {}
  doTranslate(): void {}
  doTransform(): void {}
  setWidth(): void {}
  setHeight(): void {}
  override setSize(): void {}
  setRotateDeg(): void {}
  setScale(): void {}
  setRotate(): void {}
  setPos(): void {}
  _applyStoredProperties(): void {}
  setObjectSize(): void {}
  updateForDragArea(): void {}
  clear(): void {}
  drawLine(): void {}
  newTrackPoint(): void {}
  bring2Top(): void {}
  bring2Bottom(): void {}
  getAngleFromMouseCoord(): void {}
  getRelativeCenterPoint(): void {}
}
