import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import type { Command } from '@edit/framework/commands/Command';
import { type Arrival, CatalogLoadCommand } from '../products/CatalogLoadCommand';
import { SectionGroupLoadDataCommand } from './SectionGroupLoadDataCommand';

/** Base of the loads of bar profiles. They succeed only with the members of combined ones: without, these have no size. */
export class SectionsLoadCommand<Q> extends CatalogLoadCommand<ProfileSectionData, Q> {
  protected override async complete(arrival: Arrival<ProfileSectionData, Q>): Promise<readonly Command[]> {
    const commands = await super.complete(arrival);
    this.accepted &&= commands.every(
      (command) =>
        !(command instanceof SectionGroupLoadDataCommand || command instanceof SectionsLoadCommand) || command.success,
    );
    return commands;
  }
}
