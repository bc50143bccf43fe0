import { BomData } from '@edit/catalog/products/BomData';
import type { TemplateOrderOptionData } from '@edit/catalog/templates/TemplateOrderOptionData';
import type { Command } from '@edit/framework/commands/Command';
import { type Arrival, CatalogLoadCommand } from './CatalogLoadCommand';
import { CORNER_OPTIONS, type OptionOwner, ORDER_OPTIONS } from './seriesSources';

/** What a series or a corner post asks when a window is ordered. */
export class OrderOptionListLoadDataCommand extends CatalogLoadCommand<TemplateOrderOptionData, OptionOwner> {
  constructor(owner: OptionOwner) {
    super(owner instanceof BomData ? ORDER_OPTIONS : CORNER_OPTIONS, owner);
  }

  /** Nobody waits for the profiles of casings: few windows have one. */
  protected override async complete(
    arrival: Arrival<TemplateOrderOptionData, OptionOwner>,
  ): Promise<readonly Command[]> {
    void super.complete(arrival);
    return [];
  }
}
