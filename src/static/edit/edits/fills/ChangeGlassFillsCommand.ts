import type { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import type { LayerData } from '@edit/document/fills/LayerData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { DWCommand } from '@edit/framework/commands/DWCommand';
import { ChangeAllGlassesCommand } from './ChangeAllGlassesCommand';
import { ChangeAllTechnicsCommand } from './ChangeAllTechnicsCommand';
import { FillsChangeCommand } from './FillsChangeCommand';
import { GlassChangeCommand } from './GlassChangeCommand';
import { TechnicsChangeCommand } from './TechnicsChangeCommand';

/** One choice for a glass. */
export type GlassFill = (
  | {
      readonly type: 'layer';
      readonly layer: LayerData;
      readonly profile: ProfileGlassData;
      /** Of the pane, from 1. */
      readonly index: number;
    }
  | { readonly type: 'technics'; readonly part: PartGlassData; readonly technics: TechnicsData }
) & {
  /** For all glass that is offered it. */
  readonly useAll: boolean;
};

export class ChangeGlassFillsCommand extends FillsChangeCommand {
  protected readonly commands: readonly DWCommand[];

  constructor(fills: readonly GlassFill[]) {
    super();
    this.commands = fills.map((fill) => {
      if (fill.type === 'layer')
        return fill.useAll
          ? new ChangeAllGlassesCommand(fill.profile, fill.index)
          : new GlassChangeCommand(fill.layer, fill.profile);
      return fill.useAll
        ? new ChangeAllTechnicsCommand(fill.technics)
        : new TechnicsChangeCommand(fill.part, fill.technics);
    });
  }
}
