/*
 * Picks seven depth and plate values from a casing when it is constructed, and writes them to the
 * plan's own casing when it runs.
 */
import { CasingUtil } from '@edit/calculation/follow/CasingUtil';
import type { BordureData } from '@edit/document/casing/BordureData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';

/** Takes over the depths that were changed on the drawing of the casing. */
export class PocketSaveCommands extends DWCommand {
  private readonly values;

  constructor({
    frameOccupy,
    gussetHeight,
    gussetNum,
    gussetOccupyBottom,
    gussetOccupyTop,
    gussetRemainder,
    holeThickness,
  }: BordureData) {
    super();
    const plates = { gussetHeight, gussetNum, gussetOccupyBottom, gussetOccupyTop, gussetRemainder };
    // Taken here and not at execution, so a value set later on the given casing doesn't reach the
    // command.
    this.values = { frameOccupy, holeThickness, ...plates };
  }

  override processExecute(): void {
    const plan = this.plan!;
    const casing = CasingUtil.retrieve(plan);
    if (!casing) return;
    assign(casing, this.values);
    // Plan and casing must state the same wall thickness.
    plan.holeThickness = this.values.holeThickness;
  }
}
