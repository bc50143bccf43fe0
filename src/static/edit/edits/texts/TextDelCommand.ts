import type { PartTextData } from '@edit/document/texts/PartTextData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

export class TextDelCommand extends DWCommand {
  constructor(private readonly data: PartTextData) {
    super();
  }

  override processExecute(): void {
    const { data, logics, plan } = this;
    plan!.texts.delete(data.id);
    logics.select.leave(data);
    logics.text.update();
  }
}
