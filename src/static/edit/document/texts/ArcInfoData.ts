import { held, record } from '@edit/framework/records/record';
import { parseMap } from '@edit/framework/records/VO';
import type { EdgeArcData } from '../graph/EdgeArcData';

/** The label of an arc edge: where the user has moved it, and whether it is shown in full. */
export class ArcInfoData extends record(Object, {
  /** From the arc's apex, in mm. */
  x: held(0),
  y: held(0),
  visible: held(true),
}) {
  view: object | null = null;
  edge: EdgeArcData | null = null;

  constructor(json = '') {
    super();
    const stored = parseMap(json);
    if (!stored) return;
    this.x = Number(stored.x) || 0;
    this.y = Number(stored.y) || 0;
    this.visible = Boolean(stored.visible ?? true);
  }

  written(): void {
    this.edge?.written('arcInfoData');
  }

  toJsonStr(): string {
    const { x, y, visible } = this;
    return JSON.stringify({ x, y, visible });
  }
}
