import type { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { DWCommand } from '@edit/framework/commands/DWCommand';
import { FillsChangeCommand } from '../fills/FillsChangeCommand';
import { ChangeFillRailGlassCommand } from './ChangeFillRailGlassCommand';
import { ChangeFillRailTechnicsCommand } from './ChangeFillRailTechnicsCommand';

/** One choice for a piece of a divided glass. */
export type RailFill = (
  | { readonly type: 'layer'; readonly profile: ProfileGlassData; readonly layerIndex: number }
  | { readonly type: 'technics'; readonly technics: TechnicsData }
) & {
  readonly leaf: PartLeafData;
  readonly railIndex: number;
};

export class ChangeFillRailFillsCommand extends FillsChangeCommand {
  protected readonly commands: readonly DWCommand[];

  constructor(fills: readonly RailFill[]) {
    super();
    this.commands = fills.map((fill) =>
      fill.type === 'layer'
        ? new ChangeFillRailGlassCommand(fill.leaf, fill.profile, fill.layerIndex, fill.railIndex)
        : new ChangeFillRailTechnicsCommand(fill.leaf, fill.technics, fill.railIndex),
    );
  }
}
