import type { SchemePartData } from '@edit/catalog/resources/SchemePartData';
import type { PartData } from '@edit/document/parts/PartData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Where a new frame or corner post is joined. */
export class AddOptionLogic extends DWLogic {
  /** @param state "frame" or "corner" */
  displayView(show: boolean, scheme: SchemePartData | null = null, state: string | null = null): void {
    this.notBuilt('displayView');
  }

  /** Tells the panel which sides of the part are free. */
  setPostionState(part: PartData): void {
    this.notBuilt('setPostionState');
  }
}
