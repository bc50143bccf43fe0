import type { PartData } from '@edit/document/parts/PartData';
import { PartPropertyChangeCommand } from './PartPropertyChangeCommand';

/** Shows or hides a part. A hidden one isn't calculated. */
export class PartVisibleChangeCommand extends PartPropertyChangeCommand<PartData, 'visible'> {
  constructor(part: PartData, visible: boolean) {
    super(part, 'visible', visible);
  }

  override processExecute(): void {
    const { ruler, sketch } = this.logics;
    super.processExecute();
    sketch.updateAll(); // its number and labels, too
    ruler.updateRulers(); // hidden hardware has no height
  }
}
