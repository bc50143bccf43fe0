import { TextSprite } from './TextSprite';

/** Panes less than half as wide as tall take a long text upright. */
const NARROW = 0.5;

/** Says what a glass is made of, or that it is left out. Its owner puts it into the middle of the pane, `h5bounds`. */
export class PartGlassText extends TextSprite {
  /** Left free by a wrapped text, in mm. */
  protected margin = 150;

  constructor() {
    super();
    Object.assign(this.txt, { background: true, size: 70 });
  }

  /** What is wider than the pane is turned in a narrow one, and wraps where it still doesn't fit. */
  override draw(text = '', textColor = 0, size = 70): void {
    const { txt, margin, h5bounds: pane } = this;
    Object.assign(txt, { textColor, size, wordWrap: false });
    this.rotation = 0;
    super.draw(text.trim());
    if (!text || !pane) return;
    const [width, height] = [pane.right - pane.left, pane.bottom - pane.top];
    if (txt.width <= width) return;
    const isTurned = width / height < NARROW;
    if (isTurned) this.rotation = Math.PI / 2;
    const room = isTurned ? height : width;
    if (txt.width > room) txt.wrap(room > margin ? room - margin : room / 2);
  }
}
