import type { Object3D } from 'three';
import type { OpeningStep } from '../geometry/OpeningUtil';
import { type D3Action, D3ActionRotate, D3ActionTranslate } from './D3Action';

/** What one press plays: a way of opening on the first, back on the second, the next way on the third. */
export class D3ActionClip {
  /** Of the next frame: even ones open, odd ones close. */
  currentFrame = 0;
  protected readonly actions: readonly D3Action[];

  constructor(
    content: Object3D,
    protected readonly steps: readonly OpeningStep[],
  ) {
    this.actions = steps.map((step) => new (step.rotate ? D3ActionRotate : D3ActionTranslate)(content, step));
  }

  get numFrame(): number {
    return 2 * this.actions.length;
  }

  async play(onUpdate: () => void): Promise<void> {
    if (!this.actions.length) return;
    const frame = this.currentFrame;
    this.currentFrame = (frame + 1) % this.numFrame;
    const i = frame >> 1;
    await this.actions[i]!.moveTo(frame % 2 ? 0 : 1, this.steps[i]!.duration, onUpdate);
  }

  /** The next press opens again. */
  killAll(): void {
    this.currentFrame = 0;
    for (const action of this.actions) {
      action.stop();
      action.delta = 0;
    }
  }
}
