import type { Container } from 'pixi.js';
import { PartCode } from '@edit/document/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { DWSprite } from './DWSprite';

/** Frames and corner posts. Posts stand above all frames, and a new frame below the others. */
export class SketchPartsLayer extends DWSprite {
  private zoom = 1;

  constructor() {
    super();
    this.on('childAdded', (part) => this.tellZoom(part));
  }

  override addChild<U extends Container[]>(...children: U): U[0] {
    for (const child of children) {
      const part = (child as { data?: PartData | null }).data;
      if (part && part.code !== PartCode.CORNER) this.addChildAt(child, 0);
      else super.addChild(child);
    }
    return children[0]!;
  }

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.zoom;
  }

  set inverseScale(value: number) {
    this.zoom = value;
    for (const part of this.children) this.tellZoom(part);
  }

  private tellZoom(part: Container & { inverseScale?: number }): void {
    if (part.inverseScale !== undefined) part.inverseScale = this.zoom;
  }
}
