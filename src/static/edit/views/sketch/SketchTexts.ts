import type { Container } from 'pixi.js';
import type { Module } from '@edit/codes/kinds';
import { boundsOf } from '@edit/document/plan/moduleBounds';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { CTLabel } from '../canvas/CTLabel';
import { coveredPhotos } from '../pictures/coveredPhotos';
import type { SideLabel } from '../texts/keepClear';
import type { MovableText } from '../texts/MovableText';
import { labelScale } from './LabelLayer';
import type { SketchView2D } from './SketchView2D';
import { TextPlacer } from './TextPlacer';

const PHOTO = 0x667284;
/** With more parts that have numbers, most texts are placed once the zoom and the design rest. */
const MANY = 40;
/** So many frames and corner posts may change in one step to have their texts placed at once nevertheless. */
const FEW = 4;
/** How far around them, in mm. */
const NEAR = 500;
/** Smaller names and numbers can't be read, in pixels. Sizes show nevertheless, as lines with something on them. */
const LEGIBLE = 6.5;
/** After this time without an edit the design rests, in ms. */
const REST = 150;

/** Has the texts of the sketch placed, `TextPlacer` says where: after each change, and on large plans when that is cheap. */
export class SketchTexts {
  /** Whether texts are to be placed before the next painting. */
  private isDue = false;
  private resting: ReturnType<typeof setTimeout> | undefined;
  /** For which plan they were placed last, and when. */
  private plan: ProjectData | null = null;
  private seen = 0;

  constructor(private readonly sketch: SketchView2D) {}

  ask(): void {
    this.isDue = true;
  }

  /** Before each painting of the window. @param moved whether something else has come into sight */
  prepare(moved: boolean): void {
    this.isDue ||= moved;
    if (!this.isDue) return;
    if (this.sketch.bale.children.length <= MANY) return this.place();
    if (CTLabel.zooming) return;
    const changed = this.changed();
    if (!changed.length) return this.place();
    this.isDue = false;
    clearTimeout(this.resting);
    this.resting = setTimeout(() => this.sketch.destroyed || this.sketch.updateTexts(), REST);
    if (changed.length <= FEW) this.placeAround(changed.flatMap((module) => boundsOf(module) ?? []));
  }

  /** The zoom has come to rest. */
  rest(): void {
    if (this.isDue) this.sketch.updateTexts();
  }

  /** What has changed since the last time. */
  private changed(): readonly Module[] {
    const { plan } = this.sketch;
    const { seen } = this;
    const isSame = plan === this.plan;
    this.plan = plan;
    this.seen = plan?.changes.now ?? 0;
    return (isSame && plan?.changes.since(seen)) || [];
  }

  place(): void {
    this.isDue = false;
    clearTimeout(this.resting);
    this.changed();
    this.outlinePhotos();
    this.placeAround(null);
  }

  /** @param places null for all texts */
  private placeAround(places: readonly RectangleLike[] | null): void {
    const { asist, bale, frameDrager, frameWall, glassHole, groupContainer, hangingFeet, parts, text, vertices, wall } =
      this.sketch;
    // While a plan is being opened its names are known before there is anything to write them on.
    const isDrawn = asist.rulers.rulers.length > 0;
    for (const layer of [text.cornerTexts, text.glassText, text.fillRaillText, text.leafText]) layer.visible = isDrawn;
    for (const { children } of [...parts.children, frameWall, wall, hangingFeet, text.cornerTexts])
      for (const label of children as unknown as Partial<SideLabel>[]) label.keepClear?.();
    const placer = new TextPlacer(this.sketch, places, NEAR);
    for (const view of parts.held) placer.takeModule(view as unknown as Parameters<TextPlacer['takeModule']>[0]);
    const drawing = [frameWall, wall, glassHole, vertices, groupContainer];
    for (const layer of [...drawing, hangingFeet, text.cornerTexts, text.text]) placer.take(layer);
    if (asist.visible) asist.rulers.placeTexts(placer);
    const { angulerText, fillRaillText, glassCancleText, glassText, leafText } = text;
    const { inverseScale, limitedInverseScale } = this.sketch;
    const pixel = inverseScale / labelScale(limitedInverseScale); // as measured on labels
    for (const layer of [glassCancleText, leafText, glassText, fillRaillText, angulerText, bale])
      for (const label of layer.children as unknown as (MovableText & Container)[])
        if (label.txt.size < LEGIBLE * pixel) label.makeWay(null);
        else if (placer.concerns(label)) placer.place(label);
    frameDrager.placeMover((box) => placer.hasRoom(box));
  }

  private outlinePhotos(): void {
    const { imageTrans, photoEdges, plan } = this.sketch;
    photoEdges.clear();
    for (const [{ view }, corners] of plan ? coveredPhotos(plan) : [])
      if (view !== imageTrans.target) photoEdges.trace([...corners, corners[0]!], { color: PHOTO, dashed: true });
  }
}
