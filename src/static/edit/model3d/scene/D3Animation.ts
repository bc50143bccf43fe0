import type { Object3D } from 'three';
import { type OpeningDescription, OpeningUtil } from '../geometry/OpeningUtil';
import { D3ActionClip } from './D3ActionClip';
import { D3ActionTimeline } from './D3ActionTimeline';

/** Opens and closes all sashes of a model. */
export class D3Animation {
  animating = false;
  private clipList: readonly D3ActionClip[] = [];
  private run = 0;

  /** @param contents the nodes that move, by the names in the description @param onUpdate whenever they have moved */
  constructor(
    readonly animation: OpeningDescription,
    contents: ReadonlyMap<string, Object3D>,
    private readonly onUpdate: () => void,
  ) {
    const fans = animation.leafs.flatMap((leaf) => leaf.fans);
    this.clipList = fans.flatMap((fan) => {
      const content = contents.get(fan.content);
      const Clip = fan.openMode === OpeningUtil.SEQUENCE ? D3ActionTimeline : D3ActionClip;
      return content ? [new Clip(content, fan.animation)] : [];
    });
  }

  /** The next movement of every sash. A press while they move does nothing. */
  async play(): Promise<void> {
    if (this.animating) return;
    this.animating = true;
    const run = ++this.run;
    await Promise.all(this.clipList.map((clip) => clip.play(this.onUpdate)));
    if (run === this.run) this.animating = false;
  }

  /** Stops where everything is. The next press opens from there: put the nodes back first. */
  killAll(): void {
    this.run++;
    this.animating = false;
    for (const clip of this.clipList) clip.killAll();
  }

  free(): void {
    this.killAll();
    this.clipList = [];
  }
}
