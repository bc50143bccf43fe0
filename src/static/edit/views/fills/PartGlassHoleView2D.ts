/*
 * Draws one hole of a glass together with the rulers that tell its size and place. An update hides
 * what was shown before, takes the centre and bounds from GlassHoleUtil, paints a circle or a
 * rectangle, and lays the rulers out around that same centre. Rulers are made when first needed
 * and kept by what they measure, so later updates reuse them. Assigning new data draws nothing by
 * itself: update() or choose() has to follow.
 */
import { GlassHoleUtil } from '@edit/calculation/follow/GlassHoleUtil';
import type { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { DWSprite } from '../canvas/DWSprite';
import { H5Shape } from '../canvas/H5Shape';
import { sizeText } from '../rulers/EdgeSpan';
import { type HoleMeasure, RulerHole } from '../rulers/RulerHole';

const LINE = 0x666666;
const FILL = { idle: 0xeeeeee, selected: 0x00ff88 };
/** Room that a ruler takes up, in mm. */
const THICKNESS = 100;

/** A hole drilled through a glass, with its size and its distances from the sides that it is measured from. */
export class PartGlassHoleView2D extends DWSprite {
  selected = false;
  readonly shape = new H5Shape();
  private readonly rulers = new Map<HoleMeasure, RulerHole>();
  private zoom = 1;

  constructor(public data: PartGlassHoleData | null = null) {
    super();
    this.mouseEnabled = true;
    this.addChild(this.shape);
  }

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.zoom;
  }

  set inverseScale(value: number) {
    this.zoom = value;
    for (const ruler of this.rulers.values()) ruler.inverseScale = value;
  }

  choose(selected: boolean): void {
    this.selected = selected;
    this.update();
  }

  update(): void {
    const { data } = this;
    // Comes before the check for data, so that a view without data ends up empty and a hole that
    // turned from round to rectangular doesn't keep its radius ruler.
    this.clearHole();
    if (!data) return;
    const { x, y } = GlassHoleUtil.center(data.part, data);
    const round = data.type === 0;
    if (round) this.drawCirHole(x, y);
    else this.drawRectHole(x, y);

    const box = GlassHoleUtil.bounds(data.part, data.position);
    // Towards the side that it is measured from.
    const h = GlassHoleUtil.isLeft(data.position) ? -1 : 1;
    const v = GlassHoleUtil.isTop(data.position) ? -1 : 1;
    const [halfW, halfH] = round ? [data.r, data.r] : [data.width / 2, data.height / 2];
    const [side, edge] = [h < 0 ? box.left : box.right, v < 0 ? box.top : box.bottom];
    // The line ends at the rim, but the number goes to the centre: with the side at 0, x at 100
    // and a radius of 20, it runs from 0 to 80 and reads 100.
    this.measure('hole_left', new Vector2D(side, y, x + h * halfW, y), Math.abs(x - side));
    this.measure('hole_top', new Vector2D(x, edge, x, y + v * halfH), Math.abs(y - edge));
    if (round) {
      // At the rim away from the side measured from: for a hole measured from the top, y 300 and r
      // 20 give 320, its lower rim.
      const level = y - v * halfH;
      const start = h < 0 ? x + data.r : x - data.r;
      this.measure('hole_radiu', new Vector2D(start, level, x, level), data.r);
    } else {
      const level = v < 0 ? y + halfH - 50 : y - halfH - 150;
      const upright = h < 0 ? x + halfW : x - halfW - 100;
      this.measure('hole_width', new Vector2D(x - halfW, level, x + halfW, level), data.width);
      this.measure('hole_height', new Vector2D(upright, y - halfH, upright, y + halfH), data.height);
    }
  }

  clearHole(): void {
    this.shape.clear();
    for (const ruler of this.rulers.values()) ruler.visible = false;
  }

  drawRectHole(x: number, y: number): void {
    const { width = 0, height = 0 } = this.data ?? {};
    this.shape.rect(x - width / 2, y - height / 2, width, height);
    this.paint();
  }

  drawCirHole(x: number, y: number): void {
    this.shape.circle(x, y, this.data?.r ?? 0);
    this.paint();
  }

  private paint(): void {
    this.shape.fill({ color: this.selected ? FILL.selected : FILL.idle, alpha: 0.72 }).hairline(LINE);
  }

  private measure(what: HoleMeasure, segment: Vector2D, size: number): void {
    const ruler = this.rulers.get(what) ?? this.createRuler(what);
    ruler.visible = true;
    ruler.update(segment, sizeText(size), THICKNESS);
  }

  private createRuler(what: HoleMeasure): RulerHole {
    const ruler = new RulerHole(this.data, what, what === 'hole_left' || what === 'hole_top');
    if (what === 'hole_width') ruler.offset = -160;
    if (what === 'hole_height') ruler.offset = 0;
    // The inverseScale setter reaches only rulers that are already in the map, so one made later
    // has to take over the zoom here.
    ruler.inverseScale = this.zoom;
    this.rulers.set(what, ruler);
    this.addChild(ruler);
    return ruler;
  }
}
