import { PartFanOpenView2D } from './PartFanOpenView2D';

/** Hinged at the right. */
export class PartFanOpenRightView2D extends PartFanOpenView2D {
  protected readonly hinges = ['right'] as const;
}
