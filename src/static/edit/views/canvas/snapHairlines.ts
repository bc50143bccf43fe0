import {
  colorBitGl,
  compileHighShaderGlProgram,
  DefaultBatcher,
  generateTextureBatchBitGl,
  type Renderer,
  roundPixelsBitGl,
} from 'pixi.js';

/**
 * Where a line one pixel wide lies between two rows of pixels, smoothing spreads it over both, pale and twice as wide.
 * Drawings with the mark 2 are moved to the middle of their pixels instead, whatever the zoom. The small addition keeps
 * lines that lie exactly between two pixels from jumping while the view moves.
 */
const hairlineBit = {
  name: 'hairline-bit',
  vertex: {
    end: `
      if (aTextureIdAndRound.x == 2.) {
        vec2 pixel = floor((gl_Position.xy * 0.5 + 0.5) * uResolution + 0.01) + 0.5;
        gl_Position.xy = pixel / uResolution * 2.0 - 1.0;
      }`,
  },
};

let isInstalled = false;

/**
 * Gives the renderers crisp lines. All batches of all renderers share one shader; to exchange its program again would
 * leave the first renderer without its textures.
 */
export function snapHairlines(renderer: Renderer): void {
  if (isInstalled) return;
  isInstalled = true;
  const maxTextures = renderer.limits.maxBatchableTextures;
  const bits = [colorBitGl, generateTextureBatchBitGl(maxTextures), roundPixelsBitGl, hairlineBit];
  new DefaultBatcher({ maxTextures }).shader.glProgram = compileHighShaderGlProgram({ name: 'batch', bits });
}
