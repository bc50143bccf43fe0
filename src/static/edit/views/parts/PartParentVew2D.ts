import type { Container } from 'pixi.js';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { PartView2D } from './PartView2D';

const HOST_BARS: readonly string[] = [PartCode.SECTION_FRAME, PartCode.SECTION_STICK];

const LEVELS = 3;

/** A part that shows what is in it. */
export class PartParentVew2D<T extends PartData = PartData> extends PartView2D<T> {
  get parts(): readonly PartData[] {
    return childrenOf(this.data);
  }

  override update(): void {
    this.updateChildren();
  }

  protected updateChildren(): void {
    this.arrange();
    for (const { view } of this.parts) {
      const shown = view as PartView2D | null;
      if (shown?.parent) shown.update();
    }
  }

  /** 0 to 2. Parts with a higher number lie over the others: bars of frames and mullions over what is between them. */
  protected levelOf(part: PartData): number {
    return HOST_BARS.includes(part.code) ? 1 : 0;
  }

  /** Brings the views into the order of their parts. */
  protected arrange(): void {
    const { container, parts } = this;
    const { children } = container;
    for (let place = 0, level = 0; place < children.length && level < LEVELS; level++)
      for (const part of parts) {
        const view = part.view as Container | null;
        if (view?.parent !== container || this.levelOf(part) !== level) continue;
        if (children[place] !== view) container.setChildIndex(view, place);
        place++;
      }
  }

  override h5addChild<V extends Container>(view: V): V {
    super.h5addChild(view);
    this.arrange();
    return view;
  }
}
