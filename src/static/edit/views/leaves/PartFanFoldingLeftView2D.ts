import { PartFanOpenView2D } from './PartFanOpenView2D';

/** Folds to the left. */
export class PartFanFoldingLeftView2D extends PartFanOpenView2D {
  protected readonly hinges = ['left'] as const;
}
