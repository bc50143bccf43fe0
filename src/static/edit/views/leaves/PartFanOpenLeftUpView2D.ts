import { PartFanOpenView2D } from './PartFanOpenView2D';

/** Hinged at the left, and hung from the top. */
export class PartFanOpenLeftUpView2D extends PartFanOpenView2D {
  protected readonly hinges = ['left', 'up'] as const;
}
