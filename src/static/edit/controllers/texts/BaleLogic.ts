import { PartCode } from '@edit/document/codes/PartCode';
import { childrenOf, isPart, type Module } from '@edit/document/parts/kinds';
import type { PartData } from '@edit/document/parts/PartData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { createView } from '@edit/framework/registries/createView';
import type { BaleItem } from '@edit/views/base/BaleItem';
import { type BaleLabel, BaleLabels } from './BaleLabels';

const SIZE = 60;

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
        const { bale: text, visible } = part;
        Object.assign(item, { host, part, text, visible, row, room, size: SIZE, x: place.x, y: place.y });
      }
    for (const item of old.values()) layer.removeChild(item);
  }

  private labelsOf(module: Module): BaleLabel[] {
    if (isPart(module, PartCode.CORNER)) return BaleLabels.ofCorner(module);
    const sticks = this.config.setting.showMullionCode ? childrenOf(module, PartCode.STICK) : [];
    return [...BaleLabels.ofFrame(module), ...sticks.flatMap(BaleLabels.ofStick)];
  }

  /** Numbers all parts of the plan anew. */
  autoSortBales(): void {
    this.notBuilt('autoSortBales');
  }
}
