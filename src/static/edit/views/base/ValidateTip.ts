import type { SapwoodData } from '@edit/catalog/resources/SapwoodData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartData } from '@edit/document/parts/PartData';
import { DWSprite } from './DWSprite';

/** Marks a place where a profile or an edge material is missing. */
export class ValidateTip extends DWSprite {
  type: 'sapwood' | 'profile' = 'sapwood';
  sapwoodType = 0;
  track = 0;
  sapwoodData: SapwoodData | null = null;
  edge: EdgeData | null = null;
  part: PartData | null = null;
}
