import type { PartData } from '@edit/document/parts/PartData';
import { PartPropertyChangeCommand } from './PartPropertyChangeCommand';

/** Shows or hides a part. A hidden one isn't calculated. */
export class PartVisibleChangeCommand extends PartPropertyChangeCommand<PartData, 'visible'> {
  constructor(part: PartData, visible: boolean) {
    super(part, 'visible', visible);
  }

  override processExecute(): void {
    super.processExecute();
    this.logics.sketch.updateAll(); // its number and labels, too
    this.logics.project.invalidateCalculate();
    this.logics.project.invalidateSave();
  }
}
