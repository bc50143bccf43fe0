import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { RulerData } from '@edit/document/rulers/RulerData';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Stretch } from './RulerLevels';

/** The frame's collections of ruler records. */
export type RulerList = {
  [K in keyof PartFrameData]: PartFrameData[K] extends KeyedCollection<RulerData> ? K : never;
}[keyof PartFrameData];

/** Which record a ruler belongs to, and between which points that one measures: all rulers of a chain share it. */
export interface RulerSource {
  readonly list: RulerList;
  /** The edge or leaf that is measured. */
  readonly partID: string;
  readonly ends: readonly [PointLike, PointLike];
}

/** One dimension beside a frame. */
export interface RulerItem extends Stretch {
  /** None for the frame's overall size. */
  readonly source: RulerSource | null;
  /** A typed size moves the start, and the end stays. */
  readonly prev: boolean;
  /** What lies next beyond the end, and before the start: it limits how far a typed size moves either. */
  readonly p3: PointLike | null;
  readonly p4: PointLike | null;
}
