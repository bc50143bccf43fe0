import { PartFanOpenView2D } from './PartFanOpenView2D';

/** Hinged at the left, and tilts from the bottom. */
export class PartFanOpenLeftDownView2D extends PartFanOpenView2D {
  protected readonly hinges = ['left', 'down'] as const;
}
