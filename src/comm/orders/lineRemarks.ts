import type { Figure } from './records';

/** What the phone writes over the catalog's names of a line. */
export interface LineRemarks {
  /** The line's `rec_id`. */
  readonly editid: string;
  /** `edit_time` of the line that the form was filled with. */
  readonly base_time?: Figure;
  readonly planname: string;
  readonly install: string;
  readonly user_brand: string;
  readonly user_sys: string;
  readonly user_planname: string;
  readonly user_color: string;
  readonly remark?: string;
}
