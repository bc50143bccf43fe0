import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { MaterialLoadBitmapCommand } from '@edit/server/loaders/MaterialLoadBitmapCommand';
import { ProjectCountChangeCommand } from '@edit/workflow/ProjectCountChangeCommand';

/** The property panel of the selected parts. */
export class PropertyLogic extends DWLogic {
  private readonly tabs = new Refresh(RefreshStage.PANELS, () => this.views.property?.restTab());

  /** Opens the panel's first tab again. */
  reset(): void {
    this.tabs.ask();
  }

  /** Shows the properties of a record, or of none. */
  setData(data: object | null = null): void {
    this.views.property?.setData(data);
  }

  /** @param count how many windows like the plan are wanted; one at least */
  changeCount(count: number): void {
    const wanted = Math.max(count, 1);
    const plan = this.config.project.data;
    if (plan && wanted !== plan.count) this.execute(new ProjectCountChangeCommand(wanted));
  }

  /**
   * Loads the pictures of colours that have none yet.
   * @param mode "2" for the outdoor colours of the current series, "3" for all of the store; "0" and "1" for none
   */
  loadColors(mode = '0'): void {
    const { bom, material } = this.config;
    const colours = mode === '2' ? (bom.data?.materialsB ?? []) : mode === '3' ? material.all : [];
    for (const load of MaterialLoadBitmapCommand.forMissing(colours)) load.execute();
  }
}
