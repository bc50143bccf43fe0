import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import { PartCode } from '@edit/codes/PartCode';
import { hasOption, OfferedChangeCommand } from '../parts/OfferedChangeCommand';

/** Changes how all glass is processed. */
export class ChangeAllTechnicsCommand extends OfferedChangeCommand {
  constructor(readonly technics: TechnicsData) {
    super();
  }

  override processExecute(): void {
    const { logics, plan, technics } = this;
    const offered = this.chooseFrom(
      plan!.partsOf(PartCode.GLASS),
      ({ glass }) => hasOption(glass?.optionTechnicses, technics),
      ({ bale }) => `单扇-${bale}，不包含玻璃工艺材质：${technics.label}`,
    );
    for (const glass of offered) glass.technics = technics;
    if (offered.length) logics.sketch.updateParts(...offered);
    logics.text.update();
  }
}
