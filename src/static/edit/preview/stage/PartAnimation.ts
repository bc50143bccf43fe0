import { type Object3D, Vector3, type Vector3Like } from 'three';
import { PreviewUtil } from './PreviewUtil';
import type { Tweens } from './Tweens';

/** One movement of a sash, in the coordinates of its node's parent. */
export interface Step {
  /** In seconds. */
  duration: number;
  openDelay?: number;
  closeDelay?: number;
  /** `angle` in degrees. */
  rotate?: { angle: number; pivot: Vector3Like; axis: Vector3Like };
  /** Counts without `rotate` only. */
  offset?: Vector3Like;
}

export const ROTATE = 1;
export const TRANSLATE = 2;

interface PlayedStep extends Step {
  moveType: typeof ROTATE | typeof TRANSLATE;
  /** -1 on the way back. */
  dir: 1 | -1;
}

/** The movements of one part of the model: step by step with every press, and round again. */
export class PartAnimation {
  animations: PlayedStep[] = [];
  /** Of the next step. */
  aid = 0;

  constructor(
    readonly view: Object3D,
    private readonly tweens: Tweens,
  ) {}

  /** Combined modes: turned and tilted by one handle. */
  static isPullDown(openMode: number): boolean {
    return openMode >= 209 && openMode <= 216;
  }

  addAnimation(step: Step): void {
    const moveType = step.rotate ? ROTATE : TRANSLATE;
    this.animations.push({ openDelay: 0, closeDelay: 0, ...step, moveType, dir: 1 });
  }

  /** @param reverse all steps back at the end, last first; else each at once, as a sash must be shut before it can tilt */
  createBack(reverse: boolean): void {
    const steps = this.animations;
    this.animations = reverse
      ? [...steps, ...[...steps].reverse().map((step) => this.toBackAnimation(step))]
      : steps.flatMap((step) => [step, this.toBackAnimation(step)]);
  }

  toBackAnimation(step: PlayedStep): PlayedStep {
    const { offset, rotate } = step;
    return {
      ...step,
      ...(rotate && { rotate: { ...rotate, angle: -rotate.angle } }),
      ...(offset && { offset: new Vector3().copy(offset).negate() }),
      dir: -1,
    };
  }

  /**
   * @param complete when the step has ended
   * @returns false when there is nothing to move
   */
  play(complete: () => void): boolean {
    const step = this.animations[this.aid];
    if (!step) return false;
    this.tweens.add(step.duration * 1000, this.mover(step), () => {
      this.aid = (this.aid + 1) % this.animations.length;
      complete();
    });
    return true;
  }

  /** Moves by the difference to the last frame, so that a step adds up to exactly what it says. */
  private mover({ offset = { x: 0, y: 0, z: 0 }, rotate }: PlayedStep): (share: number) => void {
    let last = 0;
    if (!rotate) {
      const way = new Vector3().copy(offset);
      return (share) => {
        this.view.position.addScaledVector(way, share - last);
        last = share;
      };
    }
    const [pivot, axis] = [new Vector3().copy(rotate.pivot), new Vector3().copy(rotate.axis).normalize()];
    return (share) => {
      PreviewUtil.rotateOnAxis(this.view, pivot, axis, rotate.angle * (share - last));
      last = share;
    };
  }
}
