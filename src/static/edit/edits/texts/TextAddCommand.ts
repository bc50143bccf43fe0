import type { PartTextData } from '@edit/document/texts/PartTextData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Puts texts onto the sketch. */
export class TextAddCommand extends DWCommand {
  constructor(private readonly texts: readonly PartTextData[] = []) {
    super();
  }

  override processExecute(): void {
    for (const text of this.texts) this.plan!.texts.set(text.id, text);
    this.logics.text.update();
  }
}
