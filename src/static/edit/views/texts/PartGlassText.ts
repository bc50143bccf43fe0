import type { PartFillData } from '@edit/document/fills/PartFillData';
import { assign } from '@edit/framework/records/assign';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { crossesLines } from '../canvas/crossesLines';
import { LABEL_BOX } from '../canvas/LABEL_BOX';
import type { Surface } from '../canvas/Surface';
import { TextSprite } from './TextSprite';

/** Panes less than half as wide as tall take a long text upright. */
const NARROW = 0.5;
/** Share of a line's height that characters take up. */
const INKED = 0.75;
/** Left free between the text and the bars around the pane, as measured on the text. */
const FREE = 12;

/** Says what a glass is made of, or that it is left out. Its owner puts it into the middle of the pane, `h5bounds`. */
export class PartGlassText extends TextSprite {
  /** Left free by a wrapped text, in mm. */
  protected margin = 150;

  constructor() {
    super();
    assign(this.txt, { ...LABEL_BOX, background: true, backgroundAlpha: 0.8, size: 70 });
  }

  /** What is wider than the pane is turned in a narrow one, and wraps where it still doesn't fit. */
  override draw(text = '', textColor = 0, size = 70): void {
    const { txt, margin, h5bounds: pane } = this;
    txt.textColor = textColor;
    txt.size = size;
    txt.wordWrap = false;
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

  /** The outline of the glass, and how its sash opens. */
  private get drawn(): Surface[] {
    const { glass } = this.data as { glass?: PartFillData | null };
    return [glass, glass?.fan].flatMap((part) => (part?.view as { shape?: Surface } | null)?.shape ?? []);
  }

  /**
   * Goes to the nearest place in its pane where it covers nothing: straight below or above its own, else halfway to a
   * side. A pane without such a place shows no text until the zoom makes room.
   * @param isTaken by what may not be covered
   * @returns the room it takes up now
   */
  seekRoom(isTaken: (box: Rectangle) => boolean): Rectangle | null {
    const { drawn, txt, h5bounds: pane, x, y } = this;
    if (!txt.text || !pane) return null;
    const scale = this.scale.x;
    const turned = this.rotation !== 0;
    const [along, across] = [txt.width * scale, txt.height * scale * INKED];
    const [width, height] = turned ? [across, along] : [along, across];
    const free = FREE * scale;
    const fits = (dx: number, dy: number): Rectangle | null => {
      const box = new Rectangle(x + dx - width / 2, y + dy - height / 2, width, height);
      const inside =
        box.left >= pane.left + free &&
        box.right <= pane.right - free &&
        box.top >= pane.top + free &&
        box.bottom <= pane.bottom - free;
      return inside && !isTaken(box) && !drawn.some((lines) => crossesLines(lines, box)) ? box : null;
    };
    const aside = (pane.right - pane.left) / 4;
    const step = across / 2;
    for (const dx of [0, -aside, aside])
      for (let by = 0; by < pane.bottom - pane.top; by += step)
        for (const dy of [by, Math.min(0, 4 * step - by)]) {
          const box = fits(dx, dy);
          if (!box) continue;
          txt.position.set((turned ? dy : dx) / scale, (turned ? -dx : dy) / scale);
          this.renderable = true;
          return box;
        }
    this.renderable = false;
    return null;
  }
}
