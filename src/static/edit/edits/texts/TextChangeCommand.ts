import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartTextData } from '@edit/document/texts/PartTextData';
import type { PartTextLeafData } from '@edit/document/texts/PartTextLeafData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { checkSizes } from '../parts/checkNumbers';

/** The number that a text begins with; 0 for none. */
const LEADING = /^\s*[-+]?(\d+\.?\d*|\.\d+)/;

/** What is typed: a text of the sketch, its size, the remark of a leaf, or how high the hanging feet are. */
export type TextMode = 'text' | 'fontSize' | 'leaf' | 'feet';

export class TextChangeCommand extends DWCommand {
  constructor(
    readonly mode: TextMode,
    readonly data: PartTextData | PartTextLeafData,
    readonly valueNew: string | number,
  ) {
    super();
  }

  override processExecute(): void {
    const { data, logics, mode, valueNew } = this;
    if (mode === 'fontSize') checkSizes(Number(valueNew));
    if (mode === 'fontSize') (data as PartTextData).fontSize = Number(valueNew);
    else if (mode === 'feet') this.changeFeet(data as PartTextData);
    else data.label = String(valueNew);
    const leaf = mode === 'leaf' ? (data as PartTextLeafData).leaf : null;
    if (leaf) leaf.planeRemark = String(valueNew);
    logics.text.update();
  }

  private changeFeet(data: PartTextData): void {
    const height = String(Number(LEADING.exec(String(this.valueNew))?.[0] ?? 0));
    data.label = height;
    const option = isPart(data.part, PartCode.FRAME) && data.part.hangingFeet?.heightOption;
    if (option) option.value = height;
    this.logics.hangingFeet.changeHeight(Number(height));
  }
}
