import type { PartTextCornerData } from '@edit/document/texts/PartTextCornerData';
import type { PartTextFillRailData } from '@edit/document/texts/PartTextFillRailData';
import type { PartTextGlassData } from '@edit/document/texts/PartTextGlassData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Hides a label, or shows it again. A hidden one stays faintly in sight, except in pictures. */
export class TextVisibleChangeCommand extends DWCommand {
  constructor(
    private readonly data: PartTextGlassData | PartTextCornerData | PartTextFillRailData,
    private readonly visibleNew: boolean,
  ) {
    super();
  }

  override processExecute(): void {
    this.data.visible = this.visibleNew;
    this.logics.text.update();
  }
}
