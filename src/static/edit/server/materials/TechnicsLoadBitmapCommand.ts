import { FillLoadBitmapCommand } from './FillLoadBitmapCommand';

/** The picture of glass technics. Most have none. */
export class TechnicsLoadBitmapCommand extends FillLoadBitmapCommand {
  override async processExecute(): Promise<void> {
    if (this.fill.source) await super.processExecute();
  }
}
