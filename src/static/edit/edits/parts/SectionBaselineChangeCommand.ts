import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartPropertyChangeCommand } from './PartPropertyChangeCommand';

/** A bar of a frame, mullion or corner post. */
export type BaselineBar = PartSectionData & { baseline: number };

/** Moves a bar across its edge: 0 puts the profile's start line on it, 1 its end line. */
export class SectionBaselineChangeCommand extends PartPropertyChangeCommand<BaselineBar, 'baseline'> {
  constructor(part: BaselineBar, value: number) {
    super(part, 'baseline', value, { updateAll: true });
  }
}
