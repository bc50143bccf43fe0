import { PartFanOpenView2D } from './PartFanOpenView2D';

/** Hinged at the right, and tilts from the bottom. */
export class PartFanOpenRightDownView2D extends PartFanOpenView2D {
  protected readonly hinges = ['right', 'down'] as const;
}
