import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartYarnData } from '@edit/document/fills/PartYarnData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/**
 * Marks glass and screens as cancelled, with all that mullions have divided them into: the design has them, the order
 * doesn't.
 */
export class GlassYarnCancleCommand extends DWCommand {
  constructor(
    private readonly gyParts: readonly (PartGlassData | PartYarnData)[],
    private readonly newValue: boolean,
  ) {
    super();
  }

  override processExecute(): void {
    for (const part of this.gyParts)
      for (const piece of [part, ...childrenOf(part, PartCode.GLASS, PartCode.YARN)]) piece.cancle = this.newValue;
    this.logics.text.update();
  }
}
