import { ProjectData } from '@edit/document/plan/ProjectData';
import { parseMap } from '@edit/framework/records/VO';
import { DataUtil } from '@edit/framework/utils/DataUtil';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import { given } from '../requestIDs';

/** A page of the stored plans. */
export class ProjectListLoadDataCommand extends LoadDataCommand {
  /** @param startDate,endDate days of creation, such as "2027-01-05" */
  constructor(
    private readonly page = 1,
    private readonly planID = '',
    private readonly planName = '',
    private readonly startDate = '',
    private readonly endDate = '',
  ) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { page, planID, planName, startDate, endDate } = this;
    const period = { start_date: startDate, end_date: endDate };
    const vars = { pageSize: 10, currentPage: page, ...period, ...given({ id: planID, planname: planName }) };
    this.processCall('userplan/list', vars);
  }

  /** The former page stays until there is a new one. */
  override processResult(reply: Reply): void {
    const payload = parseMap(this.payloadOf(reply));
    if (payload) {
      const { project } = this.config;
      const page = parseMap(payload.pagination);
      if (page) {
        project.total = Number(page.totalpage);
        project.current = Number(page.current);
        project.nums = Number(page.total);
      }
      project.list = DataUtil.resolveArr(null, payload.list as object[], ProjectData) ?? [];
    }
    this.commandEnd();
  }

  /** The panel waits for the end, also when no answer has come. */
  override commandEnd(): void {
    this.views.myProject?.setListData(!this.success);
    super.commandEnd();
  }
}
