import { DWCommand } from '@edit/framework/commands/DWCommand';
import { Journal } from '@edit/framework/records/Journal';

/** How a picture lies on the sketch. */
export interface ImageState {
  x: number;
  y: number;
  scale: number;
  /** In radians. */
  rotation: number;
}

interface ImageView {
  rotation: number;
  readonly position: { set(x: number, y: number): void };
  readonly scale: { set(x: number, y: number): void };
}

/** Moves, scales and turns a picture. Its view holds the state that is saved. */
export class ImageChangeCommand extends DWCommand {
  private readonly oldState: ImageState;
  private readonly curState: ImageState;

  /** @param change the state before and after, as the handles around the picture report it */
  constructor(
    readonly view: ImageView,
    { old, cur }: { old: ImageState; cur: ImageState },
  ) {
    super();
    this.oldState = { ...old };
    this.curState = { ...cur };
  }

  override processExecute(): void {
    Journal.write(
      () => this.apply(this.curState),
      () => this.apply(this.oldState),
      { on: this.view, key: 'place', from: this.oldState, to: this.curState },
    );
  }

  private apply({ x, y, scale, rotation }: ImageState): void {
    this.view.position.set(x, y);
    this.view.scale.set(scale, scale);
    this.view.rotation = rotation;
    // The handles follow the picture that they are around.
    const box = this.views.sketch?.imageTrans;
    if (box?.target === this.view) box.select(this.view);
  }
}
