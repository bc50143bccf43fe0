import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { RulerData } from '@edit/document/graph/RulerData';
import type { WallRulerData } from '@edit/document/graph/WallRulerData';
import type { LapData } from '@edit/document/parts/LapData';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartFanData } from '@edit/document/parts/PartFanData';
import type { PartFillData } from '@edit/document/parts/PartFillData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartSectionCornerData } from '@edit/document/parts/PartSectionCornerData';
import type { PartTextCornerData } from '@edit/document/parts/PartTextCornerData';
import type { PartTextFillRailData } from '@edit/document/parts/PartTextFillRailData';
import type { PartTextGlassData } from '@edit/document/parts/PartTextGlassData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { ShortcutMenu } from '@edit/framework/registries/panels/ShortcutPanel';
import { StickLapTypeChangeCommand2 } from '@edit/structure/laps/StickLapTypeChangeCommand2';

/** The context menu. */
export class ShortcutLogic extends DWLogic {
  /** @param target the piece of it that was hit */
  displayMenu(show: boolean, data: object | null = null, target: object | null = null): void {
    const menu = show && data ? this.getMenu(data, target) : null;
    this.views.shortcut?.setVisible(Boolean(menu));
  }

  /** Hands the panel what can be done with a record; none when that is nothing. */
  getMenu(data: object, target: object | null): ShortcutMenu | null {
    return this.notBuilt('getMenu', null);
  }

  /** Closes the menu, unless the press is inside it. */
  hideMenu(event: PointerEvent | null = null): void {
    this.notBuilt('hideMenu');
  }

  /** Makes the part that the property panel shows straight or arched. */
  transformFrame(code: string): void {
    this.notBuilt('transformFrame');
  }

  /** Takes the middle rails out of all sashes of the leaf that are filled alike. */
  deleteRail(fan: PartFanData): void {
    this.notBuilt('deleteRail');
  }

  /** Deletes whatever can be deleted, by its code. */
  partDelete(part: { readonly code: string }): void {
    this.notBuilt('partDelete');
  }

  /** Shows or fades a label. */
  partVisible(label: PartTextGlassData | PartTextCornerData | PartTextFillRailData, visible: boolean): void {
    this.notBuilt('partVisible');
  }

  /** Shows or fades the names of all glass. */
  partAllVisible(visible: boolean): void {
    this.notBuilt('partAllVisible');
  }

  rulerVisible(ruler: RulerData | WallRulerData, visible: boolean): void {
    this.notBuilt('rulerVisible');
  }

  arcInfoVisible(arc: EdgeArcData, visible: boolean): void {
    this.notBuilt('arcInfoVisible');
  }

  /** Brings a side of the host in line with its neighbour's. */
  align(
    host: PartFrameData | PartCornerData,
    neighbour: PartFrameData,
    position: 'top' | 'bottom' | 'left' | 'right',
  ): void {
    this.notBuilt('align');
  }

  displayColors(part: PartData | null): void {
    this.notBuilt('displayColors');
  }

  displayMetals(part: PartData): void {
    this.notBuilt('displayMetals');
  }

  displayResFills(fill: PartFillData, fan: PartFanData): void {
    this.notBuilt('displayResFills');
  }

  openPropCorner(section: PartSectionCornerData): void {
    this.notBuilt('openPropCorner');
  }

  changeCornerAcreage(corner: PartCornerData, type: string): void {
    this.notBuilt('changeCornerAcreage');
  }

  changeStickLap(lap: LapData, type: string): void {
    if (lap.type !== type) this.execute(new StickLapTypeChangeCommand2(lap, type));
  }
}
