import { PartFanOpenView2D } from './PartFanOpenView2D';

/** Hinged at the right, and hung from the top. */
export class PartFanOpenRightUpView2D extends PartFanOpenView2D {
  protected readonly hinges = ['right', 'up'] as const;
}
