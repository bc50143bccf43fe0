import { FanOpenMode } from '@edit/document/codes/FanOpenMode';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { type BarShape, drawFace } from '@edit/planview/barFaces';
import type { BudgetSectionData } from '@edit/quotation/budget/BudgetSectionData';

/** Processing drawings of bars. */
export class ProcessLogic extends DWLogic {
  /**
   * @param line of the cut list; it says how the sash opens that the bar belongs to
   * @param bar left out, the drawing stays as it was
   * @param showLock marks the place of the lock
   */
  displayView(
    visible: boolean,
    line: BudgetSectionData | null = null,
    bar: BarShape | null = null,
    showLock = false,
  ): void {
    const { process } = this.views;
    this.logics.design.displayView(process, visible);
    if (!visible) return;
    process?.setCode(String(line?.id ?? ''));
    if (!bar) return;
    const mode = String(line?.data.fanOpenMode ?? '');
    const lock = showLock ? (FanOpenMode.SLIDES_JUDGE[mode] ? 'slot' : 'holes') : null;
    process?.setData((face) => drawFace(bar, face, lock).toURL());
  }
}
