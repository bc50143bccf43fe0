import { DWCommand } from '@edit/framework/commands/DWCommand';
import type { VertexChangeCommand } from './VertexChangeCommand';

/** Changes the sizes of several frames in one step. */
export class VertexAllChangeCommand extends DWCommand {
  constructor(readonly array: readonly VertexChangeCommand[]) {
    super();
  }

  override processExecute(): void {
    for (const command of this.array) command.execute();
  }
}
