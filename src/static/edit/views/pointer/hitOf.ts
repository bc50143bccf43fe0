import type { Module } from '@edit/codes/kinds';
import { AreaData } from '@edit/document/graph/AreaData';
import { PartData } from '@edit/document/parts/PartData';
import { RulerData } from '@edit/document/rulers/RulerData';
import { PartTextGlassData } from '@edit/document/texts/PartTextGlassData';
import { PartTextLeafData } from '@edit/document/texts/PartTextLeafData';
import { ReferViews } from '@edit/framework/registries/ReferViews';

/** The view under the pointer; most show a record. */
export interface Hit {
  readonly data?: object | null;
  /** Of a number. */
  readonly part?: PartData | null;
}

/** The frame or corner post that a record on the canvas belongs to. */
function moduleOf(record: unknown): Module | null {
  if (record instanceof PartData) return record.host;
  if (record instanceof AreaData) return record.frame;
  if (record instanceof RulerData) return moduleOf(record.host);
  if (record instanceof PartTextGlassData) return moduleOf(record.glass);
  if (record instanceof PartTextLeafData) return moduleOf(record.leaf);
  return null;
}

/** Windows of other lines of the order are drawn pale, and take no clicks: what is shown of them counts as the ground. */
export function hitOf({ target }: { readonly target: object }): Hit {
  const { data, part } = target as Hit;
  return moduleOf(part ?? data)?.disabled ? (ReferViews.instance.scaler as Hit) : target;
}
