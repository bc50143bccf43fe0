import { type Container, Matrix as Transform } from 'pixi.js';
import type { Module } from '@edit/codes/kinds';
import type { Screenshot } from '@edit/framework/registries/Screenshot';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWConfig, type FontSizes } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Matrix } from '@edit/geometry/plane/Matrix';
import { Rectangle, type RectangleLike } from '@edit/geometry/plane/Rectangle';
import { BitmapUtil } from '../canvas/BitmapUtil';
import { boxIn } from '../canvas/boxIn';
import { CTTextField } from '../canvas/CTTextField';
import { H5Sprite } from '../canvas/H5Sprite';
import { PALE } from '../canvas/PALE';
import { CircleHandle } from '../handles/CircleHandle';
import { Ruler } from '../rulers/Ruler';
import type { BaleItem } from '../texts/BaleItem';
import type { WallView } from '../walls/WallView';
import type { SketchView2D } from './SketchView2D';

/** Pixels of a picture for a mm of the sketch, unless it gets too large or small. */
const DENSITY = 0.5;
/** The shorter side of a picture, in pixels. */
const SHORTEST = 500;
/** Texts are so much larger for each m of the hole that the design is for. */
const GROWTH = 20;
/** No text is smaller than this, as a share of the dimensions: a workshop reads them all. */
const LEAST = 0.75;
/** Of texts that are only looked at, beside those of the canvas, which are pressed: more of them have room. */
const SMALLER = 0.8;
/** By these a number gets smaller, one after the other, until it has room. */
const SHARES = [0.8, 0.75];
/** Around frames that are pictured without the others, in mm. */
const ROOM = 230;

type Sides = Pick<RectangleLike, 'left' | 'top' | 'right' | 'bottom'>;

export interface PictureOptions {
  /** What it shows; none for the whole plan. */
  readonly hosts?: readonly Module[];
  readonly maxWidth: number;
  readonly maxHeight: number;
  /** With dimensions. */
  readonly rulers: boolean;
  /** Around all that is shown, in mm. */
  readonly margin: number;
  /** As on the canvas: with its sizes of texts, and just as large as fits. */
  readonly asSeen?: boolean;
}

/** Pixels of the picture for a mm. A long thin one gets longer than the most, so that it can be read. */
export function pictureDensity(
  width: number,
  height: number,
  maxWidth: number,
  maxHeight: number,
  shortest = SHORTEST,
): number {
  const most = Math.min(DENSITY, maxWidth / width, maxHeight / height);
  return Math.max(most, shortest / width, shortest / height);
}

/** Takes pictures of the sketch: without handles and selection, and with texts in a size for the whole picture. */
export class SketchCamera {
  /** Puts back what was changed for the picture. */
  private readonly undo: (() => void)[] = [];

  private constructor(private readonly sketch: SketchView2D) {}

  /** However it ends, the sketch is as it was. */
  static take(sketch: SketchView2D, options: PictureOptions): Screenshot {
    const camera = new SketchCamera(sketch);
    try {
      return camera.take(options);
    } finally {
      for (const back of camera.undo.reverse()) back();
      sketch.layOutLabels();
    }
  }

  private set<T extends object, K extends keyof T>(target: T, key: K, value: T[K]): void {
    const old = target[key];
    if (old === value) return;
    target[key] = value;
    this.undo.push(() => (target[key] = old));
  }

  private take({ asSeen, hosts, margin, maxHeight, maxWidth, rulers }: PictureOptions): Screenshot {
    const { sketch } = this;
    const { asist, edgeView, glassHole, groupContainer, imageTrans, photoEdges, tempo, vertices } = sketch;
    const { target } = imageTrans;
    imageTrans.select(null); // a photo goes behind the design
    this.undo.push(() => imageTrans.select(target));
    const hidden = [photoEdges, vertices, edgeView, groupContainer, imageTrans, tempo, asist.lines, asist.canvas];
    for (const layer of hidden) this.set(layer, 'visible', false);
    this.set(asist, 'visible', rulers);
    this.set(asist.rulers, 'isPictured', true);
    for (const grip of findIn(sketch.parts, isGrip)) this.set(grip, 'visible', false);
    this.leaveOutHidden();
    if (hosts) {
      this.set(glassHole, 'visible', false);
      this.hideOthers(new Set(hosts));
      this.standOnSill(hosts);
    }
    if (!asSeen) this.sizeTexts();
    const densityOf = ({ height, width }: Rectangle): number =>
      pictureDensity(width, height, maxWidth, maxHeight, asSeen ? 0 : SHORTEST);
    let box = this.measure(hosts, margin);
    // The labels take up another room at each scale.
    for (let i = 0; i < (asSeen ? 3 : 1); i++) {
      this.set(sketch, 'inverseScale', (asSeen ? SMALLER : 1) / densityOf(box));
      sketch.layOutLabels();
      box = this.measure(hosts, margin);
    }
    this.numberBars();
    const { height, width, x, y } = box;
    const factor = densityOf(box);
    const matrix = new Matrix().translate(-x, -y).scale(factor, factor);
    const clip = new Rectangle(0, 0, factor * width, factor * height);
    const img = BitmapUtil.createThumb(
      sketch,
      clip.width,
      clip.height,
      new Transform(factor, 0, 0, factor, matrix.tx, matrix.ty),
    );
    return { img, clip, matrix };
  }

  /**
   * Shrinks the numbers of narrow bars as far as they need: lists name the bars by them, and pictures aren't zoomed.
   */
  private numberBars(): void {
    const { sketch } = this;
    for (const share of SHARES) {
      const left = (sketch.bale.children as BaleItem[]).filter(
        ({ renderable, room, visible }) => visible && !renderable && room < Infinity,
      );
      if (!left.length) return;
      for (const number of left) this.set(number, 'size', share * number.size);
      sketch.layOutLabels();
    }
  }

  /** All that is shown of the design, in mm. */
  private measure(hosts: readonly Module[] | undefined, margin: number): Rectangle {
    const { sketch } = this;
    const { asist, bale, frameWall, hangingFeet, image, parts, text, topImage, wall } = sketch;
    const boxes: Sides[] = (hosts ?? this.modules).flatMap(({ bounds }) => bounds ?? []);
    if (asist.visible) boxes.push(...asist.rulers.boxes);
    for (const ruler of asist.visible ? asist.rulers.rulers : []) if (ruler.visible) boxes.push(...ruler.labelBoxes);
    const labels = [bale, ...text.children, ...(hosts ? [] : [hangingFeet, image, topImage])];
    boxes.push(
      ...labels.flatMap(({ children }) => children.flatMap((view) => H5Sprite.getH5Bounds(view, sketch) ?? [])),
    );
    // A bent frame says how far it bulges.
    for (const field of parts.held.filter(({ visible }) => visible).flatMap((view) => findIn(view, isField)))
      if (field.text && field.visible) boxes.push(boxIn(sketch, field, field.letters));
    const walls = ([...wall.children, ...frameWall.children] as unknown as WallView[]).map(
      ({ left, top, right, realBottom }) => ({ left, top, right, bottom: realBottom }),
    );
    boxes.push(...frameWall.captions, ...(hosts ? [] : [...walls, ...wall.captions]));
    if (!boxes.length) boxes.push(new Rectangle(DesignConsts.HALF_SKETCH_W, DesignConsts.HALF_SKETCH_H));
    const [left, top] = [Math.min(...boxes.map((box) => box.left)), Math.min(...boxes.map((box) => box.top))];
    const right = Math.max(...boxes.map((box) => box.right));
    let bottom = Math.max(...boxes.map((box) => box.bottom));
    // Frames alone still stand on their walls.
    for (const box of hosts ? walls : [])
      if (box.left < right && box.right > left && box.bottom > top) bottom = Math.max(bottom, box.bottom);
    const room = hosts ? margin + ROOM : margin;
    return new Rectangle(left - room, top - room, right - left + 2 * room, bottom - top + 2 * room);
  }

  /** What the user has hidden is only pale on the canvas. */
  private leaveOutHidden(): void {
    const { frameWall, parts, text, wall } = this.sketch;
    const rulers = [frameWall, parts, wall].flatMap((layer) => findIn(layer, isRuler));
    const texts = text.children.flatMap(({ children }) => children);
    for (const view of [...rulers, ...texts]) if (view.alpha === PALE) this.set(view, 'visible', false);
  }

  /** Leaves out the other frames and corner posts, and what is written about them. */
  private hideOthers(hosts: ReadonlySet<object>): void {
    const { areas, bale, parts, text } = this.sketch;
    const { angulerText, cornerTexts, fillRaillText, glassCancleText, glassText, leafText } = text;
    const labels = [bale, leafText, glassText, glassCancleText, fillRaillText, cornerTexts, angulerText];
    for (const layer of [...parts.children, areas, ...labels])
      for (const view of layer.children) {
        const host = hostOf(view);
        if (host && !hosts.has(host)) this.set(view, 'visible', false);
      }
    // A note is about the frame that it stands on, or beside all about the whole window.
    for (const note of text.text.children) {
      const below = this.modules.filter(({ bounds }) => bounds?.contains(note.x, note.y));
      if (below.length && !below.some((module) => hosts.has(module))) this.set(note, 'visible', false);
    }
  }

  private get modules(): readonly Module[] {
    return (this.sketch.parts.held as unknown as { data: Module }[]).map(({ data }) => data);
  }

  /** Of the sill, the stretch below the frames is shown. */
  private standOnSill(hosts: readonly Module[]): void {
    const boxes = hosts.flatMap(({ bounds }) => bounds ?? []);
    const stretch = {
      left: Math.min(...boxes.map((box) => box.left)),
      right: Math.max(...boxes.map((box) => box.right)),
    };
    for (const sill of this.sketch.frameWall.children as unknown as WallView[]) {
      const isBelow = sill.left < stretch.right && sill.right > stretch.left && sill.realBottom > sill.top;
      if (!isBelow) {
        this.set(sill, 'visible', false);
        continue;
      }
      const isWhole = sill.left >= stretch.left && sill.right <= stretch.right;
      if (!isWhole) this.set(sill.hRuler, 'visible', false); // it would tell the width of the stretch
      this.undo.push(() => sill.crop(null));
      sill.crop(stretch);
    }
  }

  private sizeTexts(): void {
    const { fonts, project } = DWConfig.instance;
    const { holeHeight = 0, holeWidth = 0 } = project.data ?? {};
    const growth = Math.floor((GROWTH * Math.max(holeWidth, holeHeight)) / 1000);
    const { asist, bale, frameWall, holes, parts, text, wall } = this.sketch;
    const layers: Record<keyof FontSizes, Container[]> = {
      sizeRuler: [asist.rulers, text.arcText, wall, frameWall, parts, holes],
      sizeLeaf: [text.leafText],
      sizeCorner: [text.cornerTexts],
      sizeMemo: [text.text],
      sizeBale: [bale],
      sizeGlass: [text.glassText],
    };
    const sizeOf = (name: keyof FontSizes): number =>
      MathUtil.clamp(fonts[name] + growth, fonts[name], 2 * fonts[name]);
    for (const [name, containers] of Object.entries(layers) as [keyof FontSizes, Container[]][]) {
      const size = Math.max(sizeOf(name), LEAST * sizeOf('sizeRuler'));
      for (const field of containers.flatMap((layer) => findIn(layer, isField))) this.set(field, 'size', size);
    }
  }
}

const findIn = <T extends Container>(object: Container, isMeant: (object: Container) => object is T): T[] =>
  isMeant(object) ? [object] : object.children.flatMap((child) => findIn(child, isMeant));

const isField = (object: Container): object is CTTextField => object instanceof CTTextField;
const isGrip = (object: Container): object is CircleHandle => object instanceof CircleHandle;
const isRuler = (object: Container): object is Ruler => object instanceof Ruler;

/** What a label or view tells of the part that it belongs to. */
interface Owned {
  readonly frame?: object | null;
}
interface Label {
  readonly host?: object | null;
  readonly data?: (Owned & Readonly<Partial<Record<'corner' | 'glass' | 'fan' | 'leaf', Owned | null>>>) | null;
}

/** The frame or corner post that a view belongs to. */
function hostOf(view: object): object | null {
  const { data = null, host } = view as Label;
  return host ?? data?.corner ?? (data?.glass ?? data?.fan ?? data?.leaf ?? data)?.frame ?? data;
}
