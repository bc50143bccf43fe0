import { RailUtil } from '@edit/calculation/parts/RailUtil';
import type { SchemeRailData } from '@edit/catalog/resources/SchemeRailData';
import type { FillRail } from '@edit/document/parts/FillRail';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { FanAllDelRailCommand } from '@edit/structure/rails/FanAllDelRailCommand';
import { RailFillChangeHeightCommand } from '@edit/structure/rails/RailFillChangeHeightCommand';

/** Stacked fills of a sash. */
export class RailLogic extends DWLogic {
  private readonly properties = new Refresh(RefreshStage.PANELS, () => {
    const { rail } = this.views;
    if (rail?.isOpen()) rail.getPropertyFillRail().updatePropertyView();
  });

  /** Shows the properties of the chosen piece anew, while the panel is open. */
  updateProperty(): void {
    this.properties.ask();
  }

  /** @param height of a pane, in mm */
  changeFillHeight(rail: FillRail, height: number): void {
    if (RailUtil.changable(rail.fan, height)) this.execute(new RailFillChangeHeightCommand(rail, Number(height)));
  }

  displayView(show: boolean, leaf: PartLeafData | null = null): void {
    this.notBuilt('displayView');
  }

  /** Lets the user place rails of a design. */
  addRail(scheme: SchemeRailData): void {
    this.notBuilt('addRail');
  }

  /** Takes the rails out of the leaf's sashes. */
  resetRail(leaf: PartLeafData): void {
    this.execute(new FanAllDelRailCommand(leaf));
  }
}
