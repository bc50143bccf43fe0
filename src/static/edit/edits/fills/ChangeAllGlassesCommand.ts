import type { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import { PartCode } from '@edit/codes/PartCode';
import { OfferedChangeCommand } from '../parts/OfferedChangeCommand';

/** Changes the same pane of every glass. */
export class ChangeAllGlassesCommand extends OfferedChangeCommand {
  /**
   * @param index of the pane, from 1
   */
  constructor(
    readonly profile: ProfileGlassData,
    readonly index: number,
  ) {
    super();
  }

  override processExecute(): void {
    const { index, logics, plan, profile } = this;
    const panes = plan!.partsOf(PartCode.GLASS).flatMap((glass) => {
      const layer = glass.layers?.find((each) => each.index === index);
      return layer ? { glass, layer } : [];
    });
    const offered = this.chooseFrom(
      panes,
      ({ layer }) => layer.template?.optionIDs.includes(profile.id) ?? false,
      ({ glass: { bale } }) => `单扇-${bale}，第${index}层玻璃不包含材质：${profile.label}`,
    );
    for (const { layer } of offered) layer.profile = profile;
    // The first pane is the one that the drawing shows.
    if (index === 1 && offered.length) logics.sketch.updateParts(...offered.map(({ glass }) => glass));
    logics.text.update();
  }
}
