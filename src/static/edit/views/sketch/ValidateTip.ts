import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartData } from '@edit/document/parts/PartData';
import { DWSprite } from '../canvas/DWSprite';

/** Marks a place where a profile or an edge material is missing. */
export class ValidateTip extends DWSprite {
  type: 'sapwood' | 'profile' = 'sapwood';
  sapwoodType = 0;
  track = 0;
  sapwoodData: SapwoodData | null = null;
  edge: EdgeData | null = null;
  part: PartData | null = null;
}
