import type { Container } from 'pixi.js';
import { PartCode } from '@edit/document/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { ZoomLayer } from './ZoomLayer';

/** Frames and corner posts. Posts stand above all frames, and a new frame below the others. */
export class SketchPartsLayer extends ZoomLayer {
  override addChild<U extends Container[]>(...children: U): U[0] {
    for (const child of children) {
      const part = (child as { data?: PartData | null }).data;
      if (part && part.code !== PartCode.CORNER) this.addChildAt(child, 0);
      else super.addChild(child);
    }
    return children[0]!;
  }
}
