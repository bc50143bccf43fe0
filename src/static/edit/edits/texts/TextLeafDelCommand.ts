import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import type { PartTextLeafData } from '@edit/document/texts/PartTextLeafData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Takes the remark of a leaf off the sketch. The leaf keeps it. */
export class TextLeafDelCommand extends DWCommand {
  constructor(private readonly data: PartTextLeafData) {
    super();
  }

  override processExecute(): void {
    const { data, logics } = this;
    logics.select.leave(data);
    PartTextUtil.remove(data);
    logics.text.update();
  }
}
