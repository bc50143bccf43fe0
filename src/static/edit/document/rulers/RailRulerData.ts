import { RulerData } from './RulerData';

/** Ruler of the stacked fills of a sash. */
export class RailRulerData extends RulerData {
  // All its views show the selection, whatever their class.
  override updateSelectedState(): void {
    for (const view of this.views) view.selected = this.selected;
  }
}
