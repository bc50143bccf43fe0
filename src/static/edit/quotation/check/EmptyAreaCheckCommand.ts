import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { NoticeData } from '@edit/framework/messages/NoticeData';

/** The shop wants every opening to be filled. */
const FILLED = 2;

/** Finds openings that nothing fills, where the shop minds. */
export class EmptyAreaCheckCommand extends DWCommand {
  empty = false;

  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.empty = this.config.setting.boli_auto === FILLED && AreaUtil.retrieveAreasEmpty().length > 0;
    if (this.empty) this.logics.notice.tip(new NoticeData(null, '有分隔未填充固定亮或扇！', 'error', '方案'));
  }
}
