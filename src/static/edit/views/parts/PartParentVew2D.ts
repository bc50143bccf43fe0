import { childrenOf } from '@edit/document/parts/kinds';
import type { Container } from 'pixi.js';
import { PartCode } from '@edit/document/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { PartView2D } from './PartView2D';

const HOST_BARS: readonly string[] = [PartCode.SECTION_FRAME, PartCode.SECTION_STICK];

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

  /** Parts with a higher number lie over the others: bars of frames and mullions over what is between them. */
  protected levelOf(part: PartData): number {
    return HOST_BARS.includes(part.code) ? 1 : 0;
  }

  /** Brings the views into the order of their parts. */
  protected arrange(): void {
    const { children } = this.container;
    const shown = this.parts.filter((part) => (part.view as Container | null)?.parent === this.container);
    const sorted = shown.toSorted((a, b) => this.levelOf(a) - this.levelOf(b));
    sorted.forEach((part, i) => {
      const view = part.view as unknown as Container;
      if (children[i] !== view) this.container.setChildIndex(view, i);
    });
  }

  override h5addChild<V extends Container>(view: V): V {
    super.h5addChild(view);
    this.arrange();
    return view;
  }
}
