import type { ProfileSectionData } from '@edit/catalog/resources/ProfileSectionData';
import type { PartData } from '@edit/document/parts/PartData';

/** From mild to grave. */
export type NoticeType = 'info' | 'notice' | 'warning' | 'warnErr' | 'error';

/** One finding about the design, for the list of notices. */
export class NoticeData {
  textColor = 0;
  /** Place in the list, lower first. */
  sort = 10;

  constructor(
    public part: PartData | ProfileSectionData | null = null,
    public message = '',
    public type: NoticeType = 'info',
    /** Where it comes from, as the user reads it. */
    public originate = '',
  ) {}
}
