import type { PerspectiveCamera, Scene, WebGLRenderer } from 'three';
import { Crevices } from './Crevices';
import { Pace } from './Pace';

/** How far from a joint or a corner its shade reaches, on a model whose longest side is 10. */
const REACH = 0.42;
/** In milliseconds without a new frame. */
const REST = 100;

/** Shades the joints of a model: at once on a quick machine, on others as soon as it stands still. */
export class JointShades {
  private readonly crevices: Crevices;
  private readonly pace = new Pace();
  private rest: ReturnType<typeof setTimeout> | undefined;
  private isResting = false;

  /** @param redraw asks for another frame */
  constructor(
    renderer: WebGLRenderer,
    private readonly redraw: () => void,
  ) {
    this.crevices = new Crevices(renderer, REACH);
  }

  /** Over the scene that has just been drawn. @param now time of the frame */
  draw(scene: Scene, camera: PerspectiveCamera, now: number): void {
    clearTimeout(this.rest);
    if (this.pace.isQuick(now) || this.isResting) this.drawAll(scene, camera);
    else {
      this.rest = setTimeout(() => {
        this.isResting = true;
        this.redraw();
      }, REST);
    }
    this.isResting = false;
  }

  /** Whatever the machine: for a picture that is kept. */
  drawAll(scene: Scene, camera: PerspectiveCamera): void {
    this.crevices.draw(scene, camera);
  }

  dispose(): void {
    clearTimeout(this.rest);
    this.crevices.dispose();
  }
}
