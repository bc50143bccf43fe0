import type { Geometry, GpuGraphicsContext, GraphicsPipe, Renderer, Texture } from 'pixi.js';
import { Surface } from './Surface';

/** A piece of a drawing in one colour, and where the buffers for the graphics card hold it. */
interface Piece {
  readonly attributeOffset: number;
  readonly attributeSize: number;
  readonly indexOffset: number;
  readonly indexSize: number;
  readonly indices: ArrayLike<number>;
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
  const pipe = renderer.renderPipes.graphics as GraphicsPipe;
  const gather = pipe.validateRenderable;
  pipe.validateRenderable = (graphics) => {
    if (!(graphics instanceof Surface) || !graphics.gathered) return gather.call(pipe, graphics);
    if (graphics.globalDisplayStatus < 7) return false; // it will be gathered when it is shown
    const { _gpuData, _roundPixels } = graphics as unknown as Gathered;
    const old = _gpuData[renderer.uid]?.batches ?? [];
    const { batches } = renderer.graphicsContext.updateGpuContext(graphics.context) as GpuGraphicsContext;
    const pieces = batches as unknown as readonly Piece[];
    if (pieces.length !== old.length || !pieces.every((piece, i) => isAlike(piece, old[i]!))) return true;
    old.forEach((piece, i) => {
      pieces[i]!.copyTo(piece);
      piece.roundPixels = _roundPixels;
      writeIndices(piece);
    });
    return false; // the renderer goes on to write the corners
  };
}

const isAlike = (a: Piece, b: Piece): boolean =>
  a.attributeSize === b.attributeSize &&
  a.indexSize === b.indexSize &&
  a.topology === b.topology &&
  a.texture === b.texture;

/** An outline of another shape may be filled by other triangles. */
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
