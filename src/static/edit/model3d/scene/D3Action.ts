import { Matrix4, type Object3D, Vector3 } from 'three';
import { Tween } from '@edit/views/pointer/Tween';
import type { OpeningStep } from '../geometry/OpeningUtil';

/** A movement of one node, from closed to open. */
export abstract class D3Action {
  /** From 0, closed, to 1, open. */
  delta = 0;
  private tween: Tween | null = null;

  constructor(readonly content: Object3D) {}

  /** Puts the node where `delta` says. */
  abstract update(): void;

  /** The node moves from where it is now. */
  start(_direction: 1 | -1): void {}

  /** @param seconds it takes @param onUpdate after each step of the way @returns when it is there; never when stopped */
  moveTo(delta: number, seconds: number, onUpdate: () => void): Promise<void> {
    this.stop();
    const from = this.delta;
    return new Promise((resolve) => {
      const apply = (progress: number): void => {
        this.delta = from + (delta - from) * progress;
        this.update();
        onUpdate();
        if (progress === 1) resolve();
      };
      this.tween = new Tween(apply, seconds * 1000);
    });
  }

  stop(): void {
    this.tween?.stop();
    this.tween = null;
  }
}

export class D3ActionTranslate extends D3Action {
  private readonly oldPos: Vector3;

  constructor(
    content: Object3D,
    private readonly step: OpeningStep,
  ) {
    super(content);
    this.oldPos = content.position.clone();
  }

  override update(): void {
    const { x, y, z } = this.step.offset;
    this.content.position.copy(this.oldPos).add(new Vector3(x, y, z).multiplyScalar(this.delta));
    this.content.updateMatrix();
  }
}

export class D3ActionRotate extends D3Action {
  private readonly startMx = new Matrix4();
  /** 1 from the start position to the open one, -1 back from where the node is when it starts. */
  private direction: 1 | -1 = 1;

  constructor(
    content: Object3D,
    private readonly step: OpeningStep,
  ) {
    super(content);
    this.start(1);
  }

  override start(direction: 1 | -1): void {
    this.direction = direction;
    this.content.updateMatrix();
    this.startMx.copy(this.content.matrix);
  }

  override update(): void {
    const t = this.direction > 0 ? this.delta : this.delta - 1;
    const { offset, rotate } = this.step;
    const matrix = this.startMx.clone();
    if (rotate) {
      const { angle, axis, pivot } = rotate;
      const turn = new Matrix4().makeRotationAxis(new Vector3(axis.x, axis.y, axis.z), (angle * t * Math.PI) / 180);
      matrix.premultiply(new Matrix4().makeTranslation(-pivot.x, -pivot.y, -pivot.z));
      matrix.premultiply(turn).premultiply(new Matrix4().makeTranslation(pivot.x, pivot.y, pivot.z));
    }
    matrix.premultiply(new Matrix4().makeTranslation(offset.x * t, offset.y * t, offset.z * t));
    matrix.decompose(this.content.position, this.content.quaternion, this.content.scale);
    this.content.updateMatrix();
  }
}
