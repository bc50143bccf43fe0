import { PartFanOpenView2D } from './PartFanOpenView2D';

/** Hinged at the left. */
export class PartFanOpenLeftView2D extends PartFanOpenView2D {
  protected readonly hinges = ['left'] as const;
}
