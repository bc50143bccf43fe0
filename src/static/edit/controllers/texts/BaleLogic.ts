import { FanType } from '@edit/codes/FanType';
import { childrenOf, isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartData } from '@edit/document/parts/PartData';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { createView } from '@edit/framework/registries/createView';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { BaleItem } from '@edit/views/texts/BaleItem';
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
        item.host = host;
        item.part = part;
        item.text = part.bale;
        item.visible = part.visible;
        item.row = row;
        item.room = room;
        item.size = SIZE;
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
    const { plan } = this;
    if (!plan) return;
    const { mainFrame } = plan;
    if (mainFrame) mainFrame.bale = `${StaticsUtil.retrieveBaleLabel(mainFrame)}1`;
    const others = plan.frames.filter((frame) => frame !== mainFrame);
    number(others, ({ center }) => center, 2);
    number(plan.partsOf(PartCode.CORNER), ({ center }) => center);
    number(plan.partsOf(PartCode.STICK), ({ edge }) => edge?.lineCenter);
    number(plan.partsOf(PartCode.TRANSFER), ({ area }) => area?.center);
    // Fixed lights and panes that don't open are counted together, each with its own letter.
    const { BRIGHT, GAUZE, GLASS, YARN } = FanType;
    const groupOf = ({ openMode, type }: PartFanData): number => (type === GLASS && !openMode ? BRIGHT : type);
    const fans = plan.partsOf(PartCode.FAN);
    for (const group of [BRIGHT, GLASS, YARN, GAUZE])
      number(
        fans.filter((fan) => groupOf(fan) === group),
        ({ area }) => area?.center,
      );
    StaticsUtil.restoreNumber(plan);
  }
}

function number<T extends PartData & { bale: string }>(
  parts: readonly T[],
  placeOf: (part: T) => PointLike | null | undefined,
  first = 1,
): void {
  const placed = parts.map((part) => {
    const { x, y } = placeOf(part) ?? { x: 0, y: 0 };
    return { part, x: Math.round(x), y: Math.round(y) };
  });
  placed.sort((a, b) => a.x - b.x || a.y - b.y);
  placed.forEach(({ part }, i) => (part.bale = `${StaticsUtil.retrieveBaleLabel(part)}${first + i}`));
}
