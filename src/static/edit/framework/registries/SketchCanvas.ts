import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import type { PictureOptions } from '@edit/views/sketch/SketchCamera';
import type { Screenshot } from './Screenshot';

/** What the canvas draws of a record. Its class may know more, see `PartView`. */
export interface CanvasView {
  readonly parent?: object | null;
  update?(): void;
}

/** A list of views, drawn from the first to the last. */
export interface CanvasLayer {
  readonly children: readonly object[];
  /** Of a layer that holds them in blocks, which are its children. */
  readonly held?: readonly object[];
  alpha: number;
  visible: boolean;
  /** Whether its views take presses. */
  mouseChildren: boolean;
  addChild(view: object): unknown;
  addChildAt(view: object, index: number): unknown;
  removeChild(view: object): unknown;
  removeChildren(): unknown;
}

/** Layers of the texts beside the parts. */
export interface TextLayers extends CanvasLayer {
  readonly cornerTexts: CanvasLayer;
  readonly glassText: CanvasLayer;
  readonly glassCancleText: CanvasLayer;
  readonly leafText: CanvasLayer;
  readonly text: CanvasLayer;
  readonly fillRaillText: CanvasLayer;
  readonly angulerText: CanvasLayer;
}

/** What a tool draws over the design while it is used. Widths and radii are in pixels, at every zoom. */
export interface Guides {
  trace(points: readonly PointLike[], look?: GuideLook): void;
  dot(at: PointLike, color?: number, radius?: number): void;
  tell(text: string, at: PointLike, color?: number): void;
  clear(): unknown;
}

export interface GuideLook {
  readonly color?: number;
  readonly width?: number;
  readonly dashed?: boolean;
  readonly closed?: boolean;
  /** Opacity of the inside; without one only the line is drawn. */
  readonly fill?: number;
}

/** A layer that can itself be drawn on. */
export interface DrawingLayer extends CanvasLayer {
  circle(x: number, y: number, radius: number): { fill(color: number): unknown };
  clear(): unknown;
}

/** Takes the marks of the validation, at places in mm. */
export interface TipLayer extends CanvasLayer {
  drawProfileTip(color: number, x: number, y: number, part: PartData): unknown;
  drawTip(
    color: number,
    x: number,
    y: number,
    edge: EdgeData,
    material: SapwoodData | null,
    track: number,
    kind: number,
  ): unknown;
}
export type SideName = 'left' | 'top' | 'right' | 'bottom';

/** Handles around the selected part. */
export interface DragHandles {
  target: object | null;
  refresh(): void;
}

/**
 * The sketch as controllers see it: its layers, from the lowest to the highest, and the handles that lie on them. There
 * is none without a screen.
 */
export interface SketchCanvas {
  /** Measured wall openings and what is drawn of their walls. */
  readonly outLines: CanvasLayer & { x: number; y: number };
  readonly holes: CanvasLayer;
  /** Photos behind the design. */
  readonly image: CanvasLayer;
  /** The wall below the frames, and where its height is written. */
  readonly frameWall: CanvasLayer & { readonly captions?: readonly Rectangle[] };
  readonly wall: CanvasLayer;
  readonly areas: CanvasLayer;
  readonly parts: CanvasLayer;
  /** Numbers of parts. */
  readonly bale: CanvasLayer;
  readonly vertices: CanvasLayer;
  readonly hangingFeet: CanvasLayer;
  readonly asist: CanvasLayer & {
    readonly rulers: CanvasLayer;
    readonly lines: Guides;
    /** The board that drawing tools lay over the design. */
    readonly canvas: { visible: boolean };
    readonly inverseScale: number;
  };
  /** Findings of the validation. */
  readonly edgeView: TipLayer;
  readonly glassHole: CanvasLayer;
  /** What lies over the design for a while. */
  readonly tempo: DrawingLayer;
  readonly text: TextLayers;
  /** Holds the handles, and a dragged part with all that moves along. */
  readonly groupContainer: CanvasLayer & { x: number; y: number };
  /** Marks in front of the design. */
  readonly topImage: CanvasLayer;
  readonly imageTrans: { readonly target: object | null; select(view: object | null): void };
  readonly frameDrager: DragHandles;
  readonly sideDrager: { data: object | null };
  /** Where pictures and written notes lie, in mm. */
  readonly notes: readonly RectangleLike[];
  /** Lets texts make way for what has changed on the drawing. */
  updateTexts(): void;
  takePicture(options: PictureOptions): Screenshot;
}
