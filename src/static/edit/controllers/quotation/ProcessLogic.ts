import { DWLogic } from '@edit/framework/commands/DWLogic';
import { SashMovement } from '@edit/model3d/geometry/OpeningUtil';
import { type BarShape, drawFace, type Lock } from '@edit/planview/barFaces';
import type { BudgetSectionData } from '@edit/quotation/budget/BudgetSectionData';

/** By how the sashes of the plan's 3D model open. */
const LOCKS: Readonly<Record<number, Lock>> = { [SashMovement.SLIDES]: 'slot', [SashMovement.SWINGS]: 'holes' };

/** Processing drawings of bars. */
export class ProcessLogic extends DWLogic {
  /**
   * @param line of the cut list, whose code is shown
   * @param bar left out, the drawing stays as it was
   * @param showLock marks the place of the lock, if there is a 3D model with sashes that open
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
    const lock = (showLock && LOCKS[this.config.threed.project?.tmpType ?? SashMovement.NONE]) || null;
    process?.setData((face) => drawFace(bar, face, lock).toURL());
  }
}
