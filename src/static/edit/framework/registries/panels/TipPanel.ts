import type { ProfileData } from '@edit/catalog/materials/ProfileData';
import type { Panel } from './Panel';

/** What the validation has found missing at a bar or an edge. */
export type Missing =
  | {
      readonly category: 'profile';
      /** Component number of the bar. */
      readonly number: string;
      readonly position: string;
      readonly profileID: string;
    }
  | {
      readonly category: 'sapwood';
      /** A `SapwoodType`. */
      readonly type: number;
      readonly track: number;
      /** The side of the opening. */
      readonly position: number;
      /** Of the frame or mullion that the edge belongs to. */
      readonly base: ProfileData | null;
      /** What the edge material should bring together. */
      readonly profiles: readonly ProfileData[];
    };

export interface TipPanel extends Panel {
  setData(missing: Missing | null): void;
}
