import { PartFanOpenView2D } from './PartFanOpenView2D';

/** Folds to the right. */
export class PartFanFoldingRightView2D extends PartFanOpenView2D {
  protected readonly hinges = ['right'] as const;
}
