import type { Object3D } from 'three';
import { previewBus } from '../PreviewEventBus';
import { PartAnimation, type Step } from './PartAnimation';
import { PreviewUtil } from './PreviewUtil';
import type { Tweens } from './Tweens';

interface AnimationFile {
  leafs?: { fans?: { content: string; openMode: number; animation?: Step[] }[] }[];
}

/** The export's movements in several steps, driven by a handle. */
const TIMELINE = 666;

/** Opens and closes the sashes of the model on the stage. */
export class Effect {
  json: AnimationFile | null = null;
  parent: Object3D | null = null;
  animates: PartAnimation[] = [];
  private request: XMLHttpRequest | undefined;
  private running = 0;

  constructor(private readonly tweens: Tweens) {}

  /** Reads which nodes of the scene move, and how. "effect" tells when they are ready, and never if nothing moves. */
  init(url: string, scene: Object3D): void {
    this.free();
    this.request = PreviewUtil.loadData(url, (text) => {
      const json = parse(text);
      if (!json) return;
      this.json = json;
      this.parent = scene;
      this.animates = this.createParts(json, scene);
      if (this.animates.some(({ animations }) => animations.length)) previewBus.emit('effect');
    });
  }

  /** Forgets the model: a file that is still on its way belongs to it, too. */
  free(): void {
    const { request } = this;
    this.request = undefined;
    if (request) request.onloadend = null;
    request?.abort();
    this.json = this.parent = null;
    this.animates = [];
    this.tweens.stop();
    if (this.running > 0) this.sendEvent();
    this.running = 0;
  }

  /** Every part takes its next step. */
  play(): void {
    const ended = (): void => {
      if (--this.running === 0) this.sendEvent();
    };
    this.running = this.animates.filter((part) => part.play(ended)).length;
    if (this.running === 0) previewBus.emit('animate');
  }

  /** Called with every frame; the steps move by themselves. */
  update(): void {}

  sendEvent(): void {
    PreviewUtil.delayCallback(() => previewBus.emit('animate'));
  }

  private createParts({ leafs = [] }: AnimationFile, scene: Object3D): PartAnimation[] {
    const nodes = new Map<string, Object3D[]>();
    scene.traverse((node) => {
      const known = nodes.get(node.name);
      if (known) known.push(node);
      else nodes.set(node.name, [node]);
    });

    const [first, second]: [PartAnimation[], PartAnimation[]] = [[], []];
    leafs.forEach(({ fans = [] }, leaf) => {
      for (const { animation = [], content, openMode } of fans) {
        // Several parts may have one name: each takes the next node, in the order of the scene.
        const node = nodes.get(content.split('-')[0]!)?.shift();
        if (!node) {
          console.warn(`无法定位动画元素:${content}`);
          continue;
        }
        node.name += `-${leaf}_${Math.random()}`;
        const part = new PartAnimation(node, this.tweens);
        for (const step of animation) part.addAnimation(step);
        part.createBack(!PartAnimation.isPullDown(openMode));
        (openMode === TIMELINE ? first : second).push(part);
      }
    });
    return [...first, ...second];
  }
}

function parse(text: string | undefined): AnimationFile | null {
  if (!text) return null;
  try {
    const json = JSON.parse(text) as AnimationFile | null;
    return Array.isArray(json?.leafs) ? json : null;
  } catch {
    console.warn('加载数据失败');
    return null;
  }
}
