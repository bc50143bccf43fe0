import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import type { PartData } from '@edit/document/parts/PartData';

/** From mild to grave. */
export type NoticeType = 'info' | 'notice' | 'warning' | 'warnErr' | 'error';

/** What a notice may be about: a part or profile, or a record that only has a name. */
export type NoticeSubject = PartData | ProfileSectionData | { readonly label: string };

/** One finding about the design, for the list of notices. */
export class NoticeData {
  textColor = 0;
  /** Place in the list, lower first. */
  sort = 10;

  constructor(
    public part: NoticeSubject | null = null,
    public message = '',
    public type: NoticeType = 'info',
    /** Where it comes from, as the user reads it. */
    public originate = '',
  ) {}
}
