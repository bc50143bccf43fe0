/** What the phone writes over the catalog's names of a line. */
export interface LineRemarks {
  /** The line's `rec_id`. */
  readonly editid: string;
  readonly planname: string;
  readonly install: string;
  readonly user_brand: string;
  readonly user_sys: string;
  readonly user_planname: string;
  readonly user_color: string;
  readonly remark?: string;
}
