import type { PartImageData } from '@edit/document/parts/PartImageData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

export class ImageDelCommand extends DWCommand {
  constructor(private readonly data: PartImageData) {
    super();
  }

  override processExecute(): void {
    const { data, logics, plan } = this;
    logics.select.leave(data);
    plan!.images.delete(data.id);
    logics.sketch.updateImages();
  }
}
