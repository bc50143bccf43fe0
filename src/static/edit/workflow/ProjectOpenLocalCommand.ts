import type { JsonMap } from '@edit/framework/records/VO';
import { ProjectOpenCommand } from './ProjectOpenCommand';

/** Opens a plan whose file is at hand: one that was kept in this browser, or that another page hands over. */
export class ProjectOpenLocalCommand extends ProjectOpenCommand {
  constructor(private readonly file: JsonMap) {
    super('');
  }

  override async processExecute(): Promise<void> {
    this.begin();
    const { label } = this.file; // of the plan, under the name that lists have for it
    await this.resolve(label ? { planname: label, ...this.file } : this.file, { addLabels: false });
  }
}
