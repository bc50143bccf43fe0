export type SectionQuality = 'high' | 'low';

/** A cross-section to be loaded. */
export interface SectionRequest {
  readonly id: string;
  readonly type: SectionQuality;
  readonly url: string;
}
