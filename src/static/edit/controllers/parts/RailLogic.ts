import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';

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
}
