import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import type { PartData } from '@edit/document/parts/PartData';
import { ChangeAllMetalsCommand } from '@edit/edits/hardware/ChangeAllMetalsCommand';
import { MetalChangeCommand, type MetalChoice } from '@edit/edits/hardware/MetalChangeCommand';
import type { Command } from '@edit/framework/commands/Command';
import { MetalListLoadDataCommand } from '@edit/server/materials/MetalListLoadDataCommand';
import { MetalPackListLoadDataCommand } from '@edit/server/materials/MetalPackListLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';
import { ChoiceLogic } from './ChoiceLogic';

/** Hardware. */
export class MetalLogic extends ChoiceLogic {
  /** Whether a height that is typed counts for all hardware at once. */
  useAll = true;

  /** @param data a leaf, or a piece of hardware of one */
  displayView(show: boolean, data: PartData | null = null): void {
    this.logics.design.displayView(this.views.resMetals, show);
    if (show) this.views.resMetals?.setData(data);
  }

  /** Loads what the hardware may be replaced by, in one request for each kind. */
  loadOptions(metals: readonly PartMetalFrameData[]): Promise<void> {
    const offers = metals.map(({ temMetal }) => temMetal).filter((offer) => offer !== null);
    const missing = (isItem: boolean, find: (id: string) => unknown): Set<string> =>
      new Set(
        offers.flatMap(({ optionIDs, type }) => ((type === 1) === isItem ? optionIDs.filter((id) => !find(id)) : [])),
      );
    const items = missing(true, (id) => ProfileUtil.retrieveMetal(id));
    const packs = missing(false, (id) => ProfileUtil.retrieveMetalPack(id));
    const loads: Command[] = [];
    if (items.size) loads.push(new MetalListLoadDataCommand(null, items));
    if (packs.size) loads.push(new MetalPackListLoadDataCommand(packs));
    return runLoads(loads);
  }

  changeMetal(list: readonly MetalChoice[]): void {
    this.choose(new MetalChangeCommand(list));
  }

  /** Each goes to all hardware of the plan that is offered it. */
  changeAllMetals(...profiles: MetalChoice['profile'][]): void {
    this.choose(new ChangeAllMetalsCommand(...profiles));
  }
}
