import type { SchemeStickData } from '@edit/catalog/resources/SchemeStickData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Drawing mullions freely. */
export class StickFreeLogic extends DWLogic {
  drawStickStart(scheme: SchemeStickData): void {
    this.notBuilt('drawStickStart');
  }

  drawStickEnd(): void {
    this.notBuilt('drawStickEnd');
  }

  /** Takes every drawn point away. */
  clear(): void {
    this.notBuilt('clear');
  }
}
