/*
 * Loads glass technics by ids and lets the caller choose whether the command waits for their
 * pictures.
 */
import type { TechnicsData } from '@edit/catalog/resources/TechnicsData';
import type { Command } from '@edit/framework/commands/Command';
import { Failures } from '@edit/framework/messages/Failures';
import { type Arrival, CatalogLoadCommand } from './CatalogLoadCommand';
import { TECHNICS, type Wanted } from './materialSources';
import type { ID } from './requestIDs';

/** Glass technics. */
export class TechnicsListLoadDataCommand extends CatalogLoadCommand<TechnicsData, Wanted> {
  /** @param end false lets the pictures come after the end */
  constructor(
    ids: Iterable<ID>,
    private readonly end = true,
  ) {
    super(TECHNICS, { ids });
  }

  protected override async complete(arrival: Arrival<TechnicsData, Wanted>): Promise<readonly Command[]> {
    const pictures = super.complete(arrival);
    // The base class gets the running work here, so its failure reaches the base class too.
    if (this.end) return pictures;
    // Nobody awaits the work from here on, so a failure has to be caught here or it would be an
    // unhandled rejection.
    pictures.catch((error: unknown) => Failures.report(error));
    return [];
  }
}
