import { Figure } from './Figure';
import { TextLayer } from './TextLayer';
import { PlanformRoomText } from './PlanformRoomText';

/** The view from above, in its layers. It is data until somebody asks for its picture. */
export class PlanformStage {
  readonly content = new Figure();
  /** Scaled to the picture. */
  readonly main = this.content.add(new Figure());
  /** Mirrored for windows that are seen from outside. */
  readonly allView = this.main.add(new Figure());
  readonly container = this.allView.add(new Figure());
  /** Under the rulers, whose sizes stay readable. */
  readonly lines = this.allView.add(new Figure());
  readonly rulers = this.allView.add(new TextLayer());
  readonly texts = this.allView.add(new TextLayer());
  readonly labelRoomIn = this.content.add(new PlanformRoomText('in'));
  readonly labelRoomOut = this.content.add(new PlanformRoomText('out'));
  /** Between the two. */
  readonly lineShape = this.content.add(new Figure());

  /** Of the texts, and of what is spaced by them. */
  set pixel(value: number) {
    this.rulers.pixel = this.texts.pixel = value;
  }

  clear(): void {
    for (const layer of [this.container, this.rulers, this.lines, this.texts, this.lineShape]) layer.clear();
    for (const label of [this.labelRoomIn, this.labelRoomOut]) label.visible = false;
  }
}
