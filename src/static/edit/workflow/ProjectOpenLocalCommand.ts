import { assign } from '@edit/framework/records/assign';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { runLoads } from '@edit/server/runLoads';
import { OrderLoadDataCommand } from './orders/OrderLoadDataCommand';
import { ProjectOpenCommand } from './ProjectOpenCommand';

/** Opens a plan whose file is at hand: one that this device has kept, or that another page hands over. */
export class ProjectOpenLocalCommand extends ProjectOpenCommand {
  constructor(private readonly file: JsonMap) {
    super('');
  }

  override async processExecute(): Promise<void> {
    const { label, record, ...design } = this.file; // lists of plans have another name for the label
    const known = parseMap(record);
    this.begin(String(known?.id ?? ''));
    if (known) this.takeRecord(known);
    await this.resolve(label ? { planname: label, ...design } : design, { addLabels: false });
    if (!known || !this.opened) return;
    const { rec } = this.config.order;
    if (rec.rec_id && rec.rec_id === known.rec_id) assign(rec, parseMap(known.line) ?? {});
    // It wasn't a line of its order yet.
    if (known.order_id && !known.rec_id) await runLoads([new OrderLoadDataCommand(String(known.order_id))]);
    this.logics.project.invalidateSave(); // no server has it like this
  }
}
