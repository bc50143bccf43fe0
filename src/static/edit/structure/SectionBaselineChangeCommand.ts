import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartPropertyChangeCommand } from './PartPropertyChangeCommand';

/** Moves a bar across its edge: 0 puts the profile's start line on it, 1 its end line. */
export class SectionBaselineChangeCommand extends PartPropertyChangeCommand {
  constructor(part: PartSectionData, value: number) {
    super(part, 'baseline', value, true, true, true);
  }
}
