import type { TextData } from '@edit/document/texts/TextData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { checkNumbers } from '../parts/checkNumbers';

/** Moves a text, in mm on the sketch. */
export class TextDragCommand extends DWCommand {
  constructor(
    private readonly data: TextData & { x: number; y: number },
    private readonly newX: number,
    private readonly newY: number,
  ) {
    super();
  }

  override processExecute(): void {
    checkNumbers(this.newX, this.newY);
    this.data.x = this.newX;
    this.data.y = this.newY;
    this.logics.text.update();
  }
}
