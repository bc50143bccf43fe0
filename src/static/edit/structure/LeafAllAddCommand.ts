import type { SchemeLeafData } from '@edit/catalog/resources/SchemeLeafData';
import type { AreaData } from '@edit/document/graph/AreaData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { LeafAddCommand } from './LeafAddCommand';

/** Fills many openings with one design, those that it doesn't fit with a fixed light of the product. */
export class LeafAllAddCommand extends DWCommand {
  /** @param scheme none for the product's first fixed light */
  constructor(
    readonly scheme: SchemeLeafData | null,
    readonly areas: readonly AreaData[],
  ) {
    super();
  }

  override processExecute(): void {
    const { areas, logics } = this;
    let filled = 0;
    for (const area of areas) {
      const scheme = this.findScheme(area);
      if (!scheme) continue;
      new LeafAddCommand(scheme, area, false).execute();
      filled++;
    }
    if (!filled) CVPrompt.show('无匹配固定扇');
    logics.select.disselect();
    logics.project.updateDesign();
    logics.project.invalidateSave(true, true);
  }

  private findScheme({ edges: { length } }: AreaData): SchemeLeafData | null {
    const brights = this.config.product.data?.brights ?? [];
    const wanted = this.scheme ?? brights[0];
    if (wanted?.numEdges === length) return wanted;
    const free = ({ shape }: SchemeLeafData): boolean => shape === 'free';
    return brights.find((bright) => !free(bright) && bright.numEdges === length) ?? brights.findLast(free) ?? null;
  }
}
