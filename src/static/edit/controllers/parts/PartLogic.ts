import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { WallType } from '@edit/codes/WallType';
import type { PartSectionStickData } from '@edit/document/mullions/PartSectionStickData';
import { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { WallData } from '@edit/document/walls/WallData';
import { PartDragCommand } from '@edit/edits/mullions/PartDragCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { StickDragUtil } from '@edit/tools/StickDragUtil';
import type { AreaView2D } from '@edit/views/parts/AreaView2D';
import { Drag, type Press } from '@edit/views/pointer/Drag';

/** What the canvas draws of a bar. */
interface BarView {
  x: number;
  y: number;
  readonly data: PartData;
}

/** What follows from selecting parts on the canvas, and dragging mullions. */
export class PartLogic extends DWLogic {
  /** Shows the handles and the properties of a part or wall that is selected alone. */
  partSelect(): void {
    const [item, ...others] = this.config.select.selectedItems;
    if (others.length) return;
    if (item instanceof WallData) this.logics.frameDrager.partSelect(item);
    if (!(item instanceof PartData)) return;
    const { host } = item.superPart;
    if (isPart(host, PartCode.FRAME) || host?.isFree) this.logics.frameDrager.partSelect(host!);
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
    const bars = this.plan?.partsOf(PartCode.SECTION_FRAME, PartCode.SECTION_STICK) ?? [];
    for (const { view } of bars) (view as { hideCircle?(): void } | null)?.hideCircle?.();
  }

  /** Where a mullion's bar may be dragged to; none when it may not. */
  stickDragBoolean(section: PartSectionStickData): Rectangle | null {
    return StickDragUtil.findBand(section);
  }

  /**
   * Lets a mullion follow the pointer across itself.
   * @param bar the view of its bar
   */
  drag(bar: object, press: Press): void {
    const view = bar as BarView;
    const section = view.data;
    const { plan } = this;
    const band = isPart(section, PartCode.SECTION_STICK) && this.stickDragBoolean(section);
    if (!band || !plan) return;
    const way = StickDragUtil.findWay(section, band, plan);
    const { axis, from } = way;
    let place = from;
    Drag.start(press, {
      views: [view],
      way: (by) => {
        place = StickDragUtil.place(way, from + by[axis], place);
        return { x: 0, y: 0, [axis]: place - from };
      },
      show: () => this.showPlace(section, band, axis, place),
      end: () => {
        this.logics.assist.clearAssist();
        this.logics.sketch.dimSizes(false);
      },
      drop: () => {
        this.execute(new PartDragCommand(section, axis, from, place));
        this.logics.select.select(false, section);
      },
      click: () => this.logics.select.select(false, section),
    });
  }

  /** How wide or high the openings beside a mullion get. */
  private showPlace({ edge }: PartSectionStickData, band: Rectangle, axis: 'x' | 'y', place: number): void {
    this.logics.sketch.dimSizes(true);
    this.views.sketch?.asist.lines.clear();
    this.logics.assist.tellSides(band, { ...edge!.lineCenter, [axis]: place }, axis);
  }

  /** Deletes what is selected alone; of a sash whose rails are being changed only those. */
  partdeldata(): void {
    const [item, ...others] = this.config.select.selectedItems as { readonly code: string }[];
    if (!item || others.length || !this.plan?.editable) return;
    if (isPart(item, PartCode.FAN) && item.rail && this.views.rail?.isOpen()) this.logics.shortcut.deleteRail(item);
    else if (item instanceof PartData) this.partDelete(PartUtil.retrieveMain(item.superPart));
    else if (!(item instanceof WallData && item.type === WallType.FRAME)) this.partDelete(item);
  }

  partDelete(part: { readonly code: string } | null): void {
    if (part) this.logics.shortcut.partDelete(part);
  }

  /** Hides all frames and corner posts but these; without any, shows all again. */
  partInvisible(hosts: readonly PartData[] | null): void {
    for (const module of this.plan?.modules ?? []) {
      module.invisible = Boolean(hosts?.length) && !hosts!.includes(module);
      const opening = isPart(module, PartCode.FRAME) ? (module.area?.view as AreaView2D | null) : null;
      if (opening) opening.visible = !module.invisible;
    }
  }
}
