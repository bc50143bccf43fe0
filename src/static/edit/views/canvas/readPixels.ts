import type { RenderTexture, WebGLRenderer } from 'pixi.js';

/** How long the page goes on with its own work before it asks again, in ms. */
const PAUSE = 5;
const CHANNELS = 4;
const OPAQUE = 255;

/** What was drawn on a texture, once the graphics card has got to it. The page doesn't stand still meanwhile. */
export async function readPixels(renderer: WebGLRenderer, target: RenderTexture): Promise<ImageData> {
  const { pixelHeight: height, pixelWidth: width } = target.source;
  const pixels = new Uint8ClampedArray(CHANNELS * width * height);
  // Old phones have no other way than to wait.
  if (renderer.context.webGLVersion > 1) await fetchPixels(renderer, target, pixels);
  else pixels.set(renderer.extract.pixels(target).pixels);
  unpremultiply(pixels);
  return new ImageData(pixels, width, height);
}

async function fetchPixels(renderer: WebGLRenderer, target: RenderTexture, pixels: Uint8ClampedArray): Promise<void> {
  const { gl } = renderer;
  const { pixelHeight: height, pixelWidth: width } = target.source;
  const { adaptor } = renderer.renderTarget;
  const drawn = renderer.renderTarget.getGpuRenderTarget(renderer.renderTarget.getRenderTarget(target));
  const copy = gl.createBuffer();
  try {
    adaptor.bindFramebuffer(drawn.resolveTargetFramebuffer);
    gl.bindBuffer(gl.PIXEL_PACK_BUFFER, copy);
    gl.bufferData(gl.PIXEL_PACK_BUFFER, pixels.length, gl.STREAM_READ);
    gl.readPixels(0, 0, width, height, gl.RGBA, gl.UNSIGNED_BYTE, 0);
    gl.bindBuffer(gl.PIXEL_PACK_BUFFER, null);
    await finished(gl);
    gl.bindBuffer(gl.PIXEL_PACK_BUFFER, copy);
    gl.getBufferSubData(gl.PIXEL_PACK_BUFFER, 0, pixels);
    gl.bindBuffer(gl.PIXEL_PACK_BUFFER, null);
  } finally {
    gl.deleteBuffer(copy);
  }
}

/** Once all that was asked of the graphics card so far is done. */
async function finished(gl: WebGL2RenderingContext): Promise<void> {
  const fence = gl.fenceSync(gl.SYNC_GPU_COMMANDS_COMPLETE, 0);
  if (!fence) return; // the card is gone
  gl.flush();
  do await new Promise((resolve) => setTimeout(resolve, PAUSE));
  while (gl.clientWaitSync(fence, 0, 0) === gl.TIMEOUT_EXPIRED);
  gl.deleteSync(fence);
}

/** Without this, half-transparent colours come out too dark. */
function unpremultiply(pixels: Uint8ClampedArray): void {
  for (let i = 0; i < pixels.length; i += CHANNELS) {
    const alpha = pixels[i + 3]!;
    if (alpha === 0 || alpha === OPAQUE) continue;
    const factor = OPAQUE / alpha;
    for (let channel = i; channel < i + 3; channel++) pixels[channel]! *= factor;
  }
}
