import { BomData } from '@edit/catalog/products/BomData';
import type { TemplateOrderOptionData } from '@edit/catalog/templates/TemplateOrderOptionData';
import { Failures } from '@edit/framework/messages/Failures';
import { type Arrival, CatalogLoadCommand } from '../products/CatalogLoadCommand';
import { CORNER_OPTIONS, type OptionOwner, ORDER_OPTIONS } from '../products/seriesSources';

/** What a series or a corner post asks when a window is ordered. */
export class OrderOptionListLoadDataCommand extends CatalogLoadCommand<TemplateOrderOptionData, OptionOwner> {
  constructor(owner: OptionOwner) {
    super(owner instanceof BomData ? ORDER_OPTIONS : CORNER_OPTIONS, owner);
  }

  /** Nobody waits for the profiles of casings: few windows have one. */
  protected override async finish(
    arrival: Arrival<TemplateOrderOptionData, OptionOwner>,
    offer?: () => void,
  ): Promise<void> {
    offer?.();
    super.finish(arrival).catch((error: unknown) => Failures.report(error));
  }
}
