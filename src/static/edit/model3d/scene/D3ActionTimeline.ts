import { D3ActionClip } from './D3ActionClip';

/** Steps that run by themselves: all of them to open, all of them backwards to close. */
export class D3ActionTimeline extends D3ActionClip {
  private run = 0;

  override get numFrame(): number {
    return 2;
  }

  override async play(onUpdate: () => void): Promise<void> {
    const run = ++this.run;
    const isOpening = !this.currentFrame;
    this.currentFrame = isOpening ? 1 : 0;
    const order = [...this.actions.keys()];
    if (!isOpening) order.reverse();
    for (const i of order) {
      const { closeDelay = 0, duration, openDelay = 0 } = this.steps[i]!;
      await new Promise((resolve) => setTimeout(resolve, 1000 * (isOpening ? openDelay : closeDelay)));
      if (run !== this.run) return;
      // From wherever the steps before have left it.
      const action = this.actions[i]!;
      action.start(isOpening ? 1 : -1);
      action.delta = isOpening ? 0 : 1;
      await action.moveTo(isOpening ? 1 : 0, duration, onUpdate);
    }
  }

  override killAll(): void {
    this.run++;
    super.killAll();
  }
}
