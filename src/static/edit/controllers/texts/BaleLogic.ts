import { childrenOf, isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import { sortBales } from '@edit/document/plan/sortBales';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { createView } from '@edit/framework/registries/createView';
import type { BaleItem } from '@edit/views/texts/BaleItem';
import { type BaleLabel, BaleLabels } from './BaleLabels';

/** The numbers of parts on the canvas. */
export class BaleLogic extends DWLogic {
  /** Labels frames and corner posts, and the sashes and mullions in them. @param modules by default all */
  update(modules: readonly Module[] = this.plan?.modules ?? []): void {
    const layer = this.views.sketch?.bale;
    if (!layer) return;
    const due = new Set(modules);
    const old = new Map<PartData | null, BaleItem>();
    for (const item of layer.children as BaleItem[])
      if (!item.host?.home || due.has(item.host)) old.set(item.part, item);
    for (const host of modules)
      for (const { part, place, row, room = Infinity } of this.labelsOf(host)) {
        const item = old.get(part) ?? createView('BaleItem');
        if (!item) return;
        if (!old.delete(part)) layer.addChild(item);
        item.host = host;
        item.part = part;
        item.text = part.bale;
        item.visible = part.visible;
        item.row = row;
        item.room = room;
        item.position.set(place.x, place.y);
      }
    for (const item of old.values()) layer.removeChild(item);
  }

  private labelsOf(module: Module): BaleLabel[] {
    if (isPart(module, PartCode.CORNER)) return BaleLabels.ofCorner(module);
    const sticks = this.config.setting.showMullionCode ? childrenOf(module, PartCode.STICK) : [];
    return [...BaleLabels.ofFrame(module), ...sticks.flatMap(BaleLabels.ofStick)];
  }

  /** Numbers all parts of the plan anew, from left to right and from top to bottom. The main frame is the first one. */
  autoSortBales(): void {
    if (this.plan) sortBales(this.plan);
  }
}
