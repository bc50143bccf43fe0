/** A stored plan as lists have it; one that holds others is a folder. */
export interface PlanRecord {
  readonly id: string;
  readonly planname: string;
  readonly customername?: string;
  readonly customertel?: string;
  readonly address?: string;
  readonly plan_img?: string;
  /** Province, city and district, with blanks between them. */
  readonly area?: string;
  /** Community. */
  readonly street?: string;
  readonly same_level_projects?: readonly PlanRecord[];
}
