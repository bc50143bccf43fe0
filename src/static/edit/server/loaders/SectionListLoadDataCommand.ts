/*
 * Loads bar profiles by ids, by numbers or by a paged search, and ties its own success to that of
 * the loads which follow from them. The constructor only gathers the filters into one query;
 * `complete` then weighs the follow-up commands.
 */
import type { ProfileSectionData } from '@edit/catalog/resources/ProfileSectionData';
import type { Command } from '@edit/framework/commands/Command';
import { type Arrival, CatalogLoadCommand } from './CatalogLoadCommand';
import { SECTIONS, type WantedSections } from './materialSources';
import { ALL, type ID, UNLIMITED } from './requestIDs';
import { SectionGroupLoadDataCommand } from './SectionGroupLoadDataCommand';

/** Bar profiles, with their drawings, members and own colours. It succeeds only with the drawings and members. */
export class SectionListLoadDataCommand extends CatalogLoadCommand<ProfileSectionData, WantedSections> {
  constructor(
    list: ProfileSectionData[] | null = null,
    ids: Iterable<ID> | null = null,
    type = 0,
    venderID = '',
    keyword = '',
    page = 1,
    pageSize = ALL,
    numbers = '',
    guard = '',
  ) {
    super(SECTIONS, { ids, type, venderID, keyword, page, pageSize, numbers, guard }, list);
  }

  protected override async complete(arrival: Arrival<ProfileSectionData, WantedSections>): Promise<readonly Command[]> {
    const commands = await super.complete(arrival);
    // Only groups and further sections weigh on success. Any other follow-up command may fail
    // without making this one fail.
    const counts = (command: Command): command is SectionGroupLoadDataCommand | SectionListLoadDataCommand =>
      command instanceof SectionGroupLoadDataCommand || command instanceof SectionListLoadDataCommand;
    // `&&=` can only take success away: once `accepted` is false it stays so, and one failed group
    // among three turns true into false.
    this.accepted &&= commands.every((command) => !counts(command) || command.success);
    return commands;
  }

  /** @param numbers of bars and long accessories in the catalog */
  static byNumbers(numbers: readonly string[]): SectionListLoadDataCommand {
    // The numbers travel as one text joined by commas, A1 and B2 as "A1,B2", and on a single
    // unlimited page, so that a long list isn't cut off.
    return new SectionListLoadDataCommand(null, null, 0, '', '', 1, UNLIMITED, numbers.join(), '1,2');
  }
}
