import { type Container, type GraphicsPath, Matrix, Polygon, type ShapePrimitive, Sprite } from 'pixi.js';
import type { Module } from '@edit/codes/kinds';
import { boundsOf } from '@edit/document/plan/moduleBounds';
import { BoxIndex } from '@edit/geometry/plane/BoxIndex';
import { LineIndex } from '@edit/geometry/plane/LineIndex';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Rectangle, type RectangleLike } from '@edit/geometry/plane/Rectangle';
import { boxIn } from '../canvas/boxIn';
import { CTTextField } from '../canvas/CTTextField';
import { H5Shape } from '../canvas/H5Shape';
import { Surface } from '../canvas/Surface';
import { CircleHandle } from '../handles/CircleHandle';
import { VertexView2D } from '../handles/VertexView2D';
import type { MovableText } from '../texts/MovableText';

/** Fainter ones are hidden, and show only so that they can be found again. */
const FAINT = 0.3;
/** Between most texts and lines, as a share of the text's height. */
const AIR = 0.15;
/** Owns the lines of the design. */
const DRAWING = 0;

type Box = Pick<RectangleLike, 'left' | 'top' | 'right' | 'bottom'>;

/** What can't be covered. */
interface Shown {
  readonly lines: LineIndex;
  readonly boxes: { add(box: Rectangle): void };
}

/**
 * The one rule for texts on the sketch: a text stands where it covers nothing. The text that comes first keeps its
 * place. A later one goes to the nearest free place; when there is none, it is left out until the zoom gives room.
 */
export class TextPlacer {
  private readonly lines = new LineIndex();
  private readonly boxes = new BoxIndex();
  /** Those of frames and corner posts, each by itself. */
  private readonly modules: LineIndex[] = [];

  private readonly places: readonly Box[] | null;

  /**
   * @param sketch in whose coordinates all is compared
   * @param places to look at, by default the whole sketch
   * @param around so far beside them, too
   */
  constructor(
    private readonly sketch: Container,
    places: readonly Box[] | null = null,
    around = 0,
  ) {
    this.places =
      places?.map(({ left, top, right, bottom }) => ({
        left: left - around,
        top: top - around,
        right: right + around,
        bottom: bottom + around,
      })) ?? null;
  }

  /** Whether this lies where the placer looks. */
  concerns({ x, y }: PointLike): boolean {
    return this.reaches({ left: x, top: y, right: x, bottom: y });
  }

  reaches(box: Box | null): boolean {
    const { places } = this;
    return !places || (box !== null && places.some((place) => isNear(place, box)));
  }

  /**
   * What stays as it is: lines, pictures and texts.
   * @param ruler whose lines they are. Its own label may stand on them
   * @param texts false leaves texts out: they are still to be placed
   */
  take(object: Container, ruler?: Container, texts = true): void {
    if (isSeen(object))
      this.takeIn(
        object,
        transformTo(this.sketch, object),
        { lines: this.lines, boxes: this.boxes },
        ruler?.uid ?? DRAWING,
        texts,
      );
  }

  /** The same for the view of a frame or corner post: most are as they were the last time. */
  takeModule(view: Surface & { readonly data: Module | null }): void {
    if (!isSeen(view) || (this.places && !this.reaches(view.data && boundsOf(view.data)))) return;
    const time = view.data?.home?.plan.changes.of(view.data) ?? -1;
    let shown = view.insight as (Shown & { readonly time: number }) | null;
    if (shown?.time !== time) {
      shown = { time, lines: new LineIndex(), boxes: new Set() };
      this.takeIn(view, transformTo(this.sketch, view), shown, DRAWING, true);
      view.insight = shown;
    }
    this.modules.push(shown.lines);
    for (const box of shown.boxes as Set<Rectangle>) this.boxes.add(box);
  }

  private takeIn(object: Container, to: Matrix, into: Shown, owner: number, texts: boolean): void {
    const { boxes, lines } = into;
    if (object instanceof CTTextField) {
      if (object.text && texts) boxes.add(boxIn(this.sketch, object, object.letters));
      return;
    }
    if (object instanceof CircleHandle || object instanceof VertexView2D)
      boxes.add(boxIn(this.sketch, object, CircleHandle.DOT));
    if (object instanceof Surface) takeLines(object, to, lines, owner);
    if (object instanceof H5Shape && object.isMark && object.context.instructions.length)
      boxes.add(boxAround(object, to));
    if (object instanceof Sprite) {
      const { minX, minY, width, height } = object.bounds;
      boxes.add(boxIn(this.sketch, object, new Rectangle(minX, minY, width, height)));
    }
    for (const child of object.children) {
      if (!isSeen(child)) continue;
      child.updateLocalTransform();
      const { localTransform: own } = child;
      this.takeIn(child, isPlain(own) ? to : to.clone().append(own), into, owner, texts);
    }
  }

  /** @param always shows it, on its own place when there is no other */
  place(text: MovableText & Container, always = false): void {
    if (!text.txt.text || !isSeen(text)) return;
    text.turn?.(false);
    let box = this.findRoom(text);
    if (!box && text.turn?.(true) && !(box = this.findRoom(text))) text.turn(false);
    const home = this.homeOf(text);
    if (always) box ??= home;
    text.makeWay(box && { x: box.x - home.x, y: box.y - home.y });
    if (box) this.boxes.add(box);
    else this.lines.leave(text.uid);
  }

  /** Where it stands as long as it makes no way. */
  private homeOf({ moved, txt }: MovableText & Container): Rectangle {
    const box = boxIn(this.sketch, txt, txt.letters);
    return shifted(box, { x: -moved.x, y: -moved.y });
  }

  private findRoom(text: MovableText & Container): Rectangle | null {
    const home = this.homeOf(text);
    for (const by of text.ways(home)) {
      const box = shifted(home, by);
      if (this.isFree(text, box)) return box;
    }
    return null;
  }

  /** Whether nothing is drawn or written there. */
  hasRoom(box: Rectangle): boolean {
    return !this.boxes.find(box) && !this.isCrossed(box);
  }

  private isCrossed(box: Rectangle, except?: number): boolean {
    return this.lines.crosses(box, except) || this.modules.some((lines) => lines.crosses(box, except));
  }

  private isFree(text: MovableText & Container, box: Rectangle): boolean {
    if (this.boxes.find(box)) return false;
    const { x, y, width, height } = box;
    const air = (text.air ?? AIR) * Math.min(width, height);
    const around = new Rectangle(x - air, y - air, width + 2 * air, height + 2 * air);
    return !this.isCrossed(around, text.onDrawing ? DRAWING : text.uid) && (text.suits?.(box) ?? true);
  }
}

const isNear = (a: Box, b: Box): boolean =>
  a.left <= b.right && b.left <= a.right && a.top <= b.bottom && b.top <= a.bottom;

const isSeen = ({ alpha, culled, visible }: Container): boolean => visible && !culled && alpha > FAINT;

const isPlain = ({ a, b, c, d, tx, ty }: Matrix): boolean => a === 1 && d === 1 && !b && !c && !tx && !ty;

const shifted = ({ x, y, width, height }: Rectangle, by: { x: number; y: number }): Rectangle =>
  new Rectangle(x + by.x, y + by.y, width, height);

function takeLines({ context }: Surface, { a, b, c, d, tx, ty }: Matrix, lines: LineIndex, owner: number): void {
  for (const { action, data } of context.instructions) {
    if (action !== 'stroke') continue;
    for (const { shape } of (data as { path: GraphicsPath }).path.shapePath.shapePrimitives) {
      const points = cornersOf(shape);
      for (let i = 0, x = NaN, y = NaN; i < points.length; i += 2) {
        const [px, py] = [points[i]!, points[i + 1]!];
        const [nextX, nextY] = [a * px + c * py + tx, b * px + d * py + ty];
        if (i) lines.add(x, y, nextX, nextY, owner);
        [x, y] = [nextX, nextY];
      }
    }
  }
}

function boxAround(surface: Surface, to: Matrix): Rectangle {
  const lines = new LineIndex();
  takeLines(surface, to, lines, DRAWING);
  const { left, top, right, bottom } = lines.reach;
  return new Rectangle(left, top, right - left, bottom - top);
}

/** Of the line that is drawn around a shape. */
function cornersOf(shape: ShapePrimitive): readonly number[] {
  if (!(shape instanceof Polygon)) {
    const { left, top, right, bottom } = shape.getBounds();
    return [left, top, right, top, right, bottom, left, bottom, left, top];
  }
  const { closePath, points } = shape;
  return closePath ? [...points, points[0]!, points[1]!] : points;
}

function transformTo(holder: Container, object: Container): Matrix {
  const to = new Matrix();
  for (let each: Container | null = object; each && each !== holder; each = each.parent) {
    each.updateLocalTransform();
    to.prepend(each.localTransform);
  }
  return to;
}
