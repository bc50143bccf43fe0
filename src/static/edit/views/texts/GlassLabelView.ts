import type { PartTextFillRailData } from '@edit/document/texts/PartTextFillRailData';
import { PartGlassText } from './PartGlassText';

/** Says what one piece of a sash's divided fill is made of. */
export class GlassLabelView extends PartGlassText {
  declare data: PartTextFillRailData | null;
  protected override margin = 20;

  override draw(text = ''): void {
    super.draw(text);
    this.visible = this.data?.fan?.offsetInStickFan === false; // a drawing of the sash alone has its own
  }
}
