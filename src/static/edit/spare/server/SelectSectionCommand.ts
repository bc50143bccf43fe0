import { DWCommand } from '@edit/framework/commands/DWCommand';
import { HttpUtils } from '@edit/server/http/HttpUtils';

/** Searches profiles. */
export class SelectSectionCommand extends DWCommand {
  constructor(
    private readonly type: number | string,
    private readonly venderID = '',
    private readonly keyword = '',
    private readonly page = 1,
    private readonly pageSize = 100,
  ) {
    super({ sync: false, revokable: false });
  }

  override processExecute(): void {
    const { key, erpHost } = this.config;
    const { type: ptype, venderID: venderid, keyword: pkey, pageSize, page: currentPage } = this;
    const end = (): void => this.commandEnd();
    HttpUtils.post(`${erpHost}materiel/searlist`, { key, ptype, venderid, pkey, pageSize, currentPage }, end, end);
  }
}
