import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { PartData } from '@edit/document/parts/PartData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { NoticeData, type NoticeType } from '@edit/framework/messages/NoticeData';

/** Base of the searches for choices that the catalog no longer offers. Their marks stay until the user chooses again. */
export abstract class OutdatedDatasCommand extends DWCommand {
  /** Whether anything was found that the plan can't be ordered with. */
  outdated = false;

  /** @param tip lists what was found */
  constructor(protected readonly tip = false) {
    super({ revokable: false });
  }

  protected fail(part: PartData, message: string, originate: string): void {
    const { host } = part;
    if (host) host.passValidate = ValidateStateConsts.FAILED;
    this.outdated = true;
    if (this.tip) this.notice(part, message, 'error', originate);
  }

  protected notice(part: PartData, message: string, type: NoticeType, originate: string): void {
    this.logics.notice.tip(new NoticeData(part, message, type, originate));
  }
}
