import type { SchemeStickData } from '@edit/catalog/resources/SchemeStickData';
import type { PartStickData } from '@edit/document/parts/PartStickData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Drawing mullions. */
export class StickLogic extends DWLogic {
  /** Lets the user place mullions of a design. */
  addStick(scheme: SchemeStickData): void {
    this.notBuilt('addStick');
  }

  /** Asks how many mullions shall divide an opening equally. */
  addEquipartition(scheme: SchemeStickData): void {
    this.notBuilt('addEquipartition');
  }

  addEquipartitionSubmit(count: number): void {
    this.notBuilt('addEquipartitionSubmit');
  }

  addEquipartitionCancel(): void {
    this.notBuilt('addEquipartitionCancel');
  }

  /** Ends whatever the user is about to place. */
  addCancel(): void {
    this.notBuilt('addCancel');
  }

  /** @param stick by default the selected one */
  delStick(stick: PartStickData | null = null): void {
    this.notBuilt('delStick');
  }
}
