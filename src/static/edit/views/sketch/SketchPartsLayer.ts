import type { Container } from 'pixi.js';
import { PartCode } from '@edit/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { ZoomLayer } from './ZoomLayer';

/** Of a block. With more an edit lets the renderer gather more anew, with fewer it looks after more blocks all the time. */
const MOST = 12;

/**
 * Frames and corner posts, in blocks that the renderer gathers by themselves. Posts stand above all frames, and a new
 * frame below the others.
 */
export class SketchPartsLayer extends ZoomLayer {
  declare children: ZoomLayer[];

  /** From the lowest to the highest. */
  get held(): Container[] {
    return this.children.flatMap((block) => block.children);
  }

  override addChild<U extends Container[]>(...views: U): U[0] {
    for (const view of views) {
      const part = (view as { data?: PartData | null }).data;
      if (this.children.includes(view.parent as ZoomLayer)) continue;
      if (part && part.code !== PartCode.CORNER) this.findRoom(0).addChildAt(view, 0);
      else this.findRoom(-1).addChild(view);
    }
    return views[0]!;
  }

  /** @param place of the block: the lowest or the highest */
  private findRoom(place: 0 | -1): ZoomLayer {
    const block = this.children.at(place);
    if (block && block.numChildren < MOST) return block;
    const another = new ZoomLayer();
    another.isRenderGroup = true;
    return place ? super.addChild(another) : super.addChildAt(another, 0);
  }

  override removeChild<U extends Container[]>(...views: U): U[0] {
    for (const view of views) if (this.children.includes(view.parent as ZoomLayer)) view.removeFromParent();
    return views[0]!;
  }

  /** The blocks stay for the next ones. */
  override removeChildren(): Container[] {
    const { held } = this;
    for (const view of held) view.removeFromParent();
    return held;
  }
}
