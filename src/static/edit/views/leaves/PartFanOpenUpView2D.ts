import { PartFanOpenView2D } from './PartFanOpenView2D';

/** Hung from the top. */
export class PartFanOpenUpView2D extends PartFanOpenView2D {
  protected readonly hinges = ['up'] as const;
}
