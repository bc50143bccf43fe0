/*
 * Holds a wall's dimension line: its offset and visibility are record fields, while the view, the
 * wall and the selection are plain properties beside them. Selecting the ruler passes the state on
 * to its single view.
 */
import { BaseData } from '@edit/framework/records/BaseData';
import { flag, num, record } from '@edit/framework/records/record';
import type { WallData } from '../walls/WallData';
import type { RulerView } from './RulerData';

/** Dimension line of a wall. */
export class WallRulerData extends record(BaseData, {
  /** From the wall, in mm. */
  offset: num('offset', 0),
  visible: flag('visible', true),
}) {
  declare view: RulerView | null;
  declare host: WallData | null;
  declare private chosen: boolean;

  constructor(raw?: object | string | null) {
    super(raw, 'ruler');
  }

  protected override __initProp(): void {
    super.__initProp();
    // Only null or undefined is replaced, so a value already present survives.
    this.view ??= null;
    this.host ??= null;
    this.chosen ??= false;
  }

  get selected(): boolean {
    return this.chosen;
  }

  set selected(value: boolean) {
    if (this.chosen === value) return;
    this.chosen = value;
    if (this.view) this.view.selected = value;
  }
}
