import { PartCode } from '@edit/document/codes/PartCode';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import { PartData } from '@edit/document/parts/PartData';
import type { PartSectionStickData } from '@edit/document/parts/PartSectionStickData';
import { WallData } from '@edit/document/parts/WallData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { Press } from '@edit/views/base/Drag';

/** What follows from selecting parts on the canvas. */
export class PartLogic extends DWLogic {
  /** Shows the handles and the properties of a part or wall that is selected alone. */
  partSelect(): void {
    const [item, ...others] = this.config.select.selectedItems;
    if (others.length) return;
    if (item instanceof WallData) this.logics.frameDrager.partSelect(item);
    if (!(item instanceof PartData)) return;
    const { host } = item.superPart;
    if (host?.code === PartCode.FRAME || (host as PartCornerData | null)?.isFree)
      this.logics.frameDrager.partSelect(host!);
    this.logics.property.setData(item.superPart);
  }

  partDiselect(): void {
    this.logics.sketch.removeDrager();
    this.logics.property.setData();
    this.logics.shortcut.displayMenu(false);
    this.stickDiselect();
  }

  /** Dims all frames and corner posts but these; none are dimmed without any. */
  partDisable(hosts: readonly PartData[] | null): void {
    for (const module of this.plan?.modules ?? []) module.disabled = Boolean(hosts?.length) && !hosts!.includes(module);
  }

  /** Hides the circles by which frame bars and mullions are dragged. */
  stickDiselect(): void {
    const bars = this.plan?.parts.find('code', PartCode.SECTION_FRAME, PartCode.SECTION_STICK) ?? [];
    for (const { view } of bars) (view as { hideCircle?(): void } | null)?.hideCircle?.();
  }

  /** Lets a bar follow the pointer. */
  drag(bar: object, press: Press): void {
    this.notBuilt('drag');
  }

  /** Hides all frames and corner posts but these. */
  partInvisible(hosts: readonly PartData[] | null): void {
    this.notBuilt('partInvisible');
  }

  /** Where a mullion's bar may be dragged to; none when it may not. */
  stickDragBoolean(section: PartSectionStickData): Rectangle | null {
    return this.notBuilt('stickDragBoolean', null);
  }
}
