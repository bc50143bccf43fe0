import type { Container } from 'pixi.js';
import { DWSprite } from '../canvas/DWSprite';

/** A layer that tells all on it how far the view is zoomed: handles and texts keep their size on the screen. */
export class ZoomLayer extends DWSprite {
  private zoom = 1;

  constructor() {
    super();
    this.on('childAdded', this.tellZoom, this);
  }

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.zoom;
  }

  set inverseScale(value: number) {
    this.zoom = value;
    for (const child of this.children) this.tellZoom(child);
  }

  protected tellZoom(child: Container): void {
    if ('inverseScale' in child) child.inverseScale = this.zoom;
  }
}
