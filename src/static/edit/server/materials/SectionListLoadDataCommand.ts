import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { ALL, type ID, UNLIMITED } from '../requestIDs';
import { SECTIONS, type WantedSections } from './materialSources';
import { SectionsLoadCommand } from './SectionsLoadCommand';

/** Bar profiles, with their drawings, members and own colours. */
export class SectionListLoadDataCommand extends SectionsLoadCommand<WantedSections> {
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

  /** @param numbers of bars and long accessories in the catalog */
  static byNumbers(numbers: readonly string[]): SectionListLoadDataCommand {
    return new SectionListLoadDataCommand(null, null, 0, '', '', 1, UNLIMITED, numbers.join(), '1,2');
  }
}
