import { RenderLayer } from 'pixi.js';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { RulerData } from '@edit/document/rulers/RulerData';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import type { Vector2D } from '@edit/geometry/plane/Vector2D';
import { DWSprite } from '../canvas/DWSprite';
import { PALE } from '../canvas/PALE';
import type { TextPlacer } from '../sketch/TextPlacer';
import type { EdgeSpan } from './EdgeSpan';
import type { OutlineSide } from './OutlineRulers';
import type { HeightPlace } from './placeHeights';
import { placeRulerTexts } from './placeRulerTexts';
import type { Ruler } from './Ruler';
import { RulerArc } from './RulerArc';
import { RulerEdge } from './RulerEdge';
import type { Axis } from './RulerLevels';
import { RulerMetal } from './RulerMetal';
import { RulerOutline } from './RulerOutline';
import { RulerPlaces } from './RulerPlaces';

interface EdgeLook {
  entire?: boolean;
  baselabel?: boolean;
  color?: number;
  direct?: -1 | 1;
  /** Opacity while it is switched off. */
  faint?: number;
  buttonMode?: boolean;
}

/**
 * The layer of all rulers around the design. A ruler that is taken away waits for its record: when that is drawn again,
 * as after nearly every edit, it gets its rulers back and only what is new is drawn. `settle` ends a round and drops the
 * rest.
 */
export class RulersView extends DWSprite {
  private readonly waiting = new Map<object | string, Ruler[]>();
  /** Draws the labels over the lines of all rulers. */
  private readonly texts = new RenderLayer();
  /** Takes up the records of all that is drawn. */
  noted: Set<RulerData> | null = null;
  private places = new RulerPlaces();
  private readonly outlines = new Set<RulerOutline>();
  /** Drawn in this round. */
  private readonly fresh = new Set<Ruler>();
  private zoom = 1;
  /** Nothing is selected in a picture, and nobody can zoom it. */
  isPictured = false;
  /** Called after each round of changes. */
  settled = (): void => {};
  /** Other texts and handles beside the design that stay where they are. */
  captions = (): readonly Rectangle[] => [];

  constructor() {
    super();
    // Beside this layer, since every child of it is a ruler.
    this.on('added', (parent) => parent.addChildAt(this.texts, parent.getChildIndex(this) + 1));
  }

  /** 1 / zoom, within the limits of the labels' sizes. */
  get inverseScale(): number {
    return this.zoom;
  }

  set inverseScale(value: number) {
    this.zoom = value;
    for (const ruler of this.rulers) ruler.inverseScale = value;
    this.places.spread(true);
  }

  get rulers(): readonly Ruler[] {
    return this.children as Ruler[];
  }

  /** The room that each of those shown takes up, without its label. */
  get boxes(): Rectangle[] {
    return this.rulers.flatMap(({ visible, box }) => (visible && RectangleUtil.validate(box) ? box : []));
  }

  /**
   * How far a label beside the design has to move so that it covers no ruler.
   * @param axis along which it moves
   * @param back up or to the left, instead of down or to the right
   */
  distanceToRoom(label: Rectangle, axis: Axis, back = false): number {
    const { labels, lines } = this.places;
    const captions = this.captions();
    const moved = label.clone();
    const length = axis === 'x' ? label.width : label.height;
    for (;;) {
      const hit =
        lines.find(moved) ?? labels.find(moved) ?? captions.find((caption) => RectangleUtil.overlap(caption, moved));
      if (!hit) return moved[axis] - label[axis];
      if (back) moved[axis] = hit[axis] - length;
      else moved[axis] = axis === 'x' ? hit.right : hit.bottom;
    }
  }

  placeTexts(placer: TextPlacer): void {
    const { project, select } = DWConfig.instance;
    if (!project?.data) return;
    const design = ProjectUtil.calculateProjectRect(project.data);
    placeRulerTexts(this.rulers, placer, design, this.isPictured ? null : select.selectedItems);
  }

  /** Whether a ruler already shows the same, at most so far beside a place across its axis. */
  isMeasured({ axis, va, vb }: EdgeSpan, place: number, distance: number): boolean {
    const ends = [va[axis], vb[axis]].sort((a, b) => a - b);
    return this.rulers.some((ruler) => {
      if (!(ruler instanceof RulerEdge) || ruler.axis !== axis || !ruler.data?.views.includes(ruler)) return false;
      const others = [ruler.va![axis], ruler.vb![axis]].sort((a, b) => a - b);
      return Math.abs(ruler.row - place) <= distance && ends.every((end, i) => MathUtil.equal(end, others[i]!, 2));
    });
  }

  // --- drawing ---

  drawEdge(record: RulerData, span: EdgeSpan, look: EdgeLook = {}): RulerEdge {
    const ruler = this.take(RulerEdge, record);
    ruler.measure(span);
    const { entire = false, baselabel = false, color = ruler.color, direct = ruler.direct } = look;
    ruler.entire = entire;
    ruler.baselabel = baselabel;
    ruler.color = color;
    ruler.direct = direct;
    ruler.buttonMode = look.buttonMode ?? true;
    return this.show(ruler, record, look.faint);
  }

  drawArc(record: RulerData, edge: EdgeArcData): RulerArc {
    const ruler = this.take(RulerArc, record);
    ruler.edge = edge;
    return this.show(ruler, record);
  }

  drawMetal(record: RulerData, line: Vector2D, text: string, { direct, band }: HeightPlace): RulerMetal {
    const ruler = this.take(RulerMetal, record);
    const offset = -record.offset - direct * band * DesignConsts.THICKNESS_RULER;
    ruler.h5line = line;
    ruler.text = text;
    ruler.direct = direct;
    ruler.offset = offset;
    ruler.buttonMode = record.editable;
    return this.show(ruler, record);
  }

  drawOutline(type: OutlineSide, line: Vector2D, text: string): RulerOutline {
    const ruler = this.take(RulerOutline, type);
    this.outlines.add(ruler);
    ruler.type = type;
    ruler.update(line, text);
    return ruler;
  }

  private show<T extends Ruler>(ruler: T, record: RulerData, faint = PALE): T {
    ruler.data = record;
    ruler.alpha = record.visible ? 1 : faint;
    ruler.selected = record.selected;
    ruler.update();
    record.views.push(ruler);
    this.noted?.add(record);
    return ruler;
  }

  private take<T extends Ruler>(Type: new () => T, key: object | string): T {
    let ruler = this.waiting.get(key)?.shift() as T | undefined;
    if (!ruler) {
      ruler = this.addChild(new Type());
      this.texts.attach(ruler.layerText);
    }
    this.fresh.add(ruler);
    ruler.position.set(0, 0); // a drag may have moved it
    ruler.inverseScale = this.zoom;
    return ruler;
  }

  /** For a picture, in which nothing is selected. @param chosen null brings back all */
  showOnly(chosen: ReadonlySet<object> | null): void {
    for (const ruler of this.rulers) {
      ruler.visible = !chosen || chosen.has(ruler);
      if (ruler instanceof RulerArc) ruler.infoTxt.visible = !chosen || (ruler.edge?.arcInfoData?.visible ?? false);
      if (ruler instanceof RulerEdge || ruler instanceof RulerMetal)
        ruler.selected = !chosen && ((ruler.data as RulerData | null)?.selected ?? false);
    }
  }

  // --- taking away ---

  clearRulers(record: RulerData): void {
    for (const ruler of record.views.splice(0)) this.wait(ruler as Ruler, record);
  }

  /** @param concerns whether the rulers of a record go; by default all do */
  removeRulers(concerns?: (record: RulerData) => boolean): void {
    for (const { data } of this.rulers)
      if (data && (!concerns || concerns(data as RulerData))) this.clearRulers(data as RulerData);
    if (!concerns) this.removeOutline();
  }

  removeOutline(): void {
    for (const ruler of this.outlines) this.wait(ruler, ruler.type);
  }

  private wait(ruler: Ruler, key: object | string): void {
    const others = this.waiting.get(key);
    if (!others) this.waiting.set(key, [ruler]);
    else if (!others.includes(ruler)) others.push(ruler);
  }

  /** Ends a round of changes: rulers that nobody has asked for again are gone. */
  settle(): void {
    for (const ruler of [...this.waiting.values()].flat()) {
      this.places.leave(ruler);
      this.fresh.delete(ruler);
      this.outlines.delete(ruler as RulerOutline);
      ruler.destroy({ children: true });
    }
    this.waiting.clear();
    if (this.fresh.size === this.rulers.length) this.places = new RulerPlaces(); // sooner than to take each one out
    for (const ruler of this.fresh) this.places.enter(ruler);
    this.fresh.clear();
    this.places.spread();
    this.settled();
  }
}
