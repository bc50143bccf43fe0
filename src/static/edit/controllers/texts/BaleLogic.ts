import { PartCode } from '@edit/document/codes/PartCode';
import { isPart } from '@edit/document/parts/kinds';
import type { PartData } from '@edit/document/parts/PartData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { createView } from '@edit/framework/registries/createView';
import type { BaleItem } from '@edit/views/base/BaleItem';
import { type BaleLabel, BaleLabels } from './BaleLabels';

const SIZE = 60;

/** The numbers of parts on the canvas. */
export class BaleLogic extends DWLogic {
  /** Labels all frames, sashes, mullions and corner posts. */
  update(): void {
    const layer = this.views.sketch?.bale;
    if (!layer) return;
    const old = new Map((layer.children as BaleItem[]).map((item) => [item.part, item]));
    const parts = this.plan?.parts.toArray() ?? [];
    for (const { part, place, row, room = Infinity } of parts.flatMap((each) => this.labelsOf(each))) {
      const item = old.get(part) ?? createView('BaleItem');
      if (!item) return;
      if (!old.delete(part)) layer.addChild(item);
      const { bale: text, visible } = part;
      Object.assign(item, { part, text, visible, row, room, size: SIZE, x: place.x, y: place.y });
    }
    for (const item of old.values()) layer.removeChild(item);
  }

  private labelsOf(part: PartData): BaleLabel[] {
    if (isPart(part, PartCode.CORNER)) return BaleLabels.ofCorner(part);
    if (isPart(part, PartCode.STICK)) return this.config.setting.showMullionCode ? BaleLabels.ofStick(part) : [];
    if (!isPart(part, PartCode.FRAME)) return [];
    return BaleLabels.ofFrame(part);
  }

  /** Numbers all parts of the plan anew. */
  autoSortBales(): void {
    this.notBuilt('autoSortBales');
  }
}
