import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import type { AreaData } from '@edit/document/graph/AreaData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { LeafAddCommand } from './LeafAddCommand';

/** Fills many openings with one design, those that it doesn't fit with a fixed light of their frame's product. */
export class LeafAllAddCommand extends DWCommand {
  /** @param scheme none for the first fixed light of each frame's product */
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
  }

  /** Products are mixed in a plan, but not in a frame. */
  private findScheme({ edges: { length }, frame }: AreaData): SchemeLeafData | null {
    const product = frame?.product ?? this.config.product.data;
    const brights = product?.brights ?? [];
    const wanted = this.scheme?.product === product ? this.scheme : brights[0];
    if (wanted?.numEdges === length) return wanted;
    const free = ({ shape }: SchemeLeafData): boolean => shape === 'free';
    return brights.find((bright) => !free(bright) && bright.numEdges === length) ?? brights.findLast(free) ?? null;
  }
}
