import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import { LayerUtil } from '@edit/document/fills/LayerUtil';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { FillRail } from '@edit/document/rails/FillRail';
import { assign } from '@edit/framework/records/assign';
import { hasOption } from '../parts/OfferedChangeCommand';
import { FillRailChangeCommand } from './FillRailChangeCommand';

/** Gives a piece of a divided glass another make-up, with its default panes and processing. */
export class ChangeFillRailGlassSchemeCommand extends FillRailChangeCommand {
  constructor(
    readonly part: FillRail,
    readonly schemeNew: SchemeGlassData,
  ) {
    super();
  }

  override get available(): boolean {
    return Boolean(this.part.fan?.leaf);
  }

  override processExecute(): void {
    const { part, schemeNew } = this;
    const pieces = this.railsOf(part.fan!.leaf!, part.index).flatMap((rail) => {
      const fill = PartUtil.retrieveFillInFan(rail.fan) as PartGlassData | null;
      return fill ? { rail, fill } : [];
    });
    const offered = this.chooseFrom(
      pieces,
      ({ fill }) => hasOption(fill.temGlass?.optionGlasses, schemeNew),
      ({ rail }) => `${this.nameOf(rail)}不包含玻璃方案：${schemeNew.label}`,
    );
    for (const { rail, fill } of offered) {
      rail.layers = LayerUtil.createDefaults(schemeNew, fill.temGlass!, rail);
      const { label } = fill;
      assign(rail, { glass: schemeNew, technicsID: schemeNew.presetTechnicsID, label, glassInvalidated: false });
    }
    this.draw(offered.map(({ rail }) => rail));
    this.logics.glass.updateLayers();
    this.logics.rail.updateProperty();
  }
}
