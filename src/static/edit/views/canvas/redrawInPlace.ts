import {
  closePointEps,
  earcut,
  type Geometry,
  type GpuGraphicsContext,
  type GraphicsContext,
  type GraphicsPath,
  type GraphicsPipe,
  Polygon,
  type Renderer,
  RendererType,
  type StrokeStyle,
  Texture,
} from 'pixi.js';
import { Surface } from './Surface';

/** A piece of a drawing in one colour, and where the buffers for the graphics card hold it. */
interface Piece {
  readonly attributeOffset: number;
  readonly attributeSize: number;
  readonly indexOffset: number;
  readonly indexSize: number;
  readonly indices: ArrayLike<number>;
  readonly geometryData: { readonly vertices: number[]; readonly indices: number[] };
  readonly texture: Texture;
  readonly topology: string;
  roundPixels: number;
  readonly _attributeStart: number;
  readonly _indexStart: number;
  readonly _batcher: { readonly geometry: Geometry; readonly indexBuffer: Uint16Array; readonly vertexSize: number };
  copyTo(other: Piece): void;
}

/** What the renderer keeps of a surface. */
interface Gathered {
  readonly _gpuData: Readonly<Record<number, { readonly batches: readonly Piece[] } | undefined>>;
  readonly _roundPixels: number;
}

/**
 * When a drawing changes, the renderer gathers all that is drawn together with it anew. A surface that has as many
 * corners as before gets its new ones written over the old instead: the others are left alone.
 */
export function redrawInPlace(renderer: Renderer): void {
  if (renderer.type === RendererType.CANVAS) return; // draws all anew, and gathers nothing
  const pipe = renderer.renderPipes.graphics as GraphicsPipe;
  const gather = pipe.validateRenderable;
  pipe.validateRenderable = (graphics) => {
    if (!(graphics instanceof Surface) || !graphics.gathered) return gather.call(pipe, graphics);
    if (graphics.globalDisplayStatus < 7) return false; // it will be gathered when it is shown
    const { context } = graphics;
    const { _gpuData, _roundPixels } = graphics as unknown as Gathered;
    const old = _gpuData[renderer.uid]?.batches ?? [];
    const known = context._gpuData[renderer.uid] as GpuGraphicsContext | undefined;
    if (graphics.onlyMoved && known && moveCorners(context, known, old)) context.dirty = false;
    else {
      const { batches } = renderer.graphicsContext.updateGpuContext(context) as GpuGraphicsContext;
      const pieces = batches as unknown as readonly Piece[];
      if (pieces.length !== old.length || !pieces.every((piece, i) => isAlike(piece, old[i]!))) return true;
      old.forEach((piece, i) => {
        pieces[i]!.copyTo(piece);
        writeIndices(piece);
      });
    }
    for (const piece of old) piece.roundPixels = _roundPixels;
    return false; // the renderer goes on to write the corners
  };
}

/**
 * Writes the corners of lines and plain fills that have moved. The renderer would throw its buffers away and build new
 * ones.
 * @returns whether all of the drawing could be brought up to date
 */
function moveCorners(
  { instructions }: GraphicsContext,
  { geometryData }: GpuGraphicsContext,
  pieces: readonly Piece[],
): boolean {
  let next = 0;
  for (const { action, data } of instructions) {
    const { path, style } = data as { path: GraphicsPath; style: StrokeStyle };
    if (action === 'texture' || (action === 'stroke' && !style.pixelLine)) return false;
    for (const { shape } of path.shapePath.shapePrimitives) {
      const piece = pieces[next++];
      if (piece?.geometryData !== geometryData || piece.texture !== Texture.WHITE || !(shape instanceof Polygon))
        return false;
      const { points } = shape;
      if (points.length !== 2 * piece.attributeSize) return false;
      if (action === 'fill' ? !fillAnew(points, piece) : piece.indexSize !== 2 * linesOf(shape)) return false;
      const { vertices } = geometryData;
      const start = 2 * piece.attributeOffset;
      for (let i = 0; i < points.length; i++) vertices[start + i] = points[i]!;
    }
  }
  return next === pieces.length;
}

/** Of one pixel's width: the last one leads back to the start, unless the drawing is open. */
function linesOf({ closePath, points }: Polygon): number {
  const near = (axis: 0 | 1): boolean => Math.abs(points[axis]! - points.at(axis - 2)!) < closePointEps;
  return points.length / 2 - (closePath || (near(0) && near(1)) ? 0 : 1);
}

/** An outline of another shape may be filled by other triangles. @returns false when it takes more or fewer of them */
function fillAnew(points: readonly number[], piece: Piece): boolean {
  const { attributeOffset, geometryData, indexOffset, indexSize } = piece;
  const triangles = earcut(points, [], 2);
  if (triangles.length !== indexSize) return false;
  let changed = false;
  for (let i = 0; i < indexSize; i++) {
    const corner = triangles[i]! + attributeOffset;
    changed ||= geometryData.indices[indexOffset + i] !== corner;
    geometryData.indices[indexOffset + i] = corner;
  }
  if (changed) writeIndices(piece);
  return true;
}

const isAlike = (a: Piece, b: Piece): boolean =>
  a.attributeSize === b.attributeSize &&
  a.indexSize === b.indexSize &&
  a.topology === b.topology &&
  a.texture === b.texture;

/** Hands them on to the graphics card. */
function writeIndices(piece: Piece): void {
  const { _attributeStart, _batcher, _indexStart, attributeOffset, indexOffset, indexSize, indices } = piece;
  const { geometry, indexBuffer, vertexSize } = _batcher;
  const first = _attributeStart / vertexSize - attributeOffset;
  let changed = false;
  for (let i = 0; i < indexSize; i++) {
    const index = first + indices[indexOffset + i]!;
    if (indexBuffer[_indexStart + i] === index) continue;
    indexBuffer[_indexStart + i] = index;
    changed = true;
  }
  if (changed) geometry.indexBuffer.update();
}
