/*
 * Loads glass technics by id with the TECHNICS source and lets the caller choose whether the
 * command waits for the pictures.
 */
import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import { Failures } from '@edit/framework/messages/Failures';
import { type Arrival, CatalogLoadCommand } from '../products/CatalogLoadCommand';
import type { ID } from '../requestIDs';
import { TECHNICS, type Wanted } from './materialSources';

/** Glass technics. */
export class TechnicsListLoadDataCommand extends CatalogLoadCommand<TechnicsData, Wanted> {
  /** @param end false lets the pictures come after the end */
  constructor(
    ids: Iterable<ID>,
    private readonly end = true,
  ) {
    super(TECHNICS, { ids });
  }

  protected override async finish(arrival: Arrival<TechnicsData, Wanted>, offer?: () => void): Promise<void> {
    if (this.end) return super.finish(arrival, offer);
    offer?.();
    // Nobody awaits this part, so its errors are reported here; otherwise they would be unhandled
    // rejections. The offer was already made above and is not passed on.
    super.finish(arrival).catch((error: unknown) => Failures.report(error));
  }
}
