import type { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { assign } from '@edit/framework/records/assign';
import { FillRailChangeCommand } from './FillRailChangeCommand';

/** Changes one pane in a piece of a divided glass. */
export class ChangeFillRailGlassCommand extends FillRailChangeCommand {
  /**
   * @param layerIndex of the pane, from 1
   * @param railIndex of the piece, from 1
   */
  constructor(
    readonly leaf: PartLeafData,
    readonly profile: ProfileGlassData,
    readonly layerIndex: number,
    readonly railIndex: number,
  ) {
    super();
  }

  override processExecute(): void {
    const { layerIndex, leaf, profile, railIndex } = this;
    const panes = this.railsOf(leaf, railIndex).flatMap((rail) => {
      const layer = rail.layers?.find(({ index }) => index === layerIndex);
      return layer ? { rail, layer } : [];
    });
    const offered = this.chooseFrom(
      panes,
      ({ rail: { glass } }) =>
        glass?.layers?.find(({ index }) => index === layerIndex)?.optionIDs.includes(profile.id) ?? false,
      ({ rail }) => `${this.nameOf(rail)}的第${layerIndex}层玻璃不包含材质：${profile.label}`,
    );
    for (const { layer } of offered) assign(layer, { profile, layerInvalidated: false });
    this.draw(offered.map(({ rail }) => rail));
  }
}
