import 'pixi.js/events';
import { Application, type ApplicationOptions, Graphics, Ticker } from 'pixi.js';
import { snapHairlines } from './snapHairlines';

const GROUND = 0xf5f5f5;
const DENSEST = 2;

/** Pixels of a canvas in one of the page. */
export const getResolution = (): number => Math.min(window.devicePixelRatio, DENSEST);

/** Has the browser give the canvas a renderer, as large as the window. */
export async function startRenderer(app: Application, look: Partial<ApplicationOptions> = {}): Promise<void> {
  await app.init({
    width: window.innerWidth,
    height: window.innerHeight,
    resolution: getResolution(),
    autoDensity: true,
    antialias: true,
    preference: 'webgl',
    autoStart: false,
    backgroundColor: GROUND,
    skipExtensionImports: true, // all that drawings need is imported above
    ...look,
  });
  // The renderer's own clock only tidies up, which can wait for the next frame that is painted.
  Ticker.system.autoStart = false;
  Ticker.system.stop();
  snapHairlines(app.renderer);
}

/**
 * Starts a canvas before there is anything to draw. The browser takes longer for it than for the drawing, and most of
 * that for the program that draws, which it makes with the first dot.
 */
export async function startCanvas(): Promise<Application> {
  const app = new Application();
  await startRenderer(app);
  const dot = app.stage.addChild(new Graphics().rect(0, 0, 1, 1).fill(0));
  app.render();
  dot.destroy();
  return app;
}
