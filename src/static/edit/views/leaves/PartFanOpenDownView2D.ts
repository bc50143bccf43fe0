import { PartFanOpenView2D } from './PartFanOpenView2D';

/** Tilts from the bottom. */
export class PartFanOpenDownView2D extends PartFanOpenView2D {
  protected readonly hinges = ['down'] as const;
}
