import type { MemberPlacement, ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { parseMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import { markLacking } from '../lacking';

/** Where the members of combined profiles stand. */
export class SectionGroupLoadDataCommand extends LoadDataCommand {
  /** @param sections by their ids */
  constructor(private readonly sections: Readonly<Record<string, ProfileSectionData>>) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const id = Object.keys(this.sections).join();
    this.processLoad(`${this.config.erpHost}api/materiel_combine/getJson`, { id }, { cache: true });
  }

  override processResult(reply: Reply): void {
    const datas = this.payloadOf(reply);
    if (datas == null) return this.commandEnd();
    const ids = Object.keys(this.sections);
    const payload = parseMap(datas) ?? {};
    const answers = ids.length === 1 ? { [ids[0]!]: payload.tracksInfo && payload } : payload;
    for (const id of ids) {
      const members = parseMap(answers[id])?.tracksInfo;
      if (members) this.sections[id]!.json = members as readonly MemberPlacement[];
    }
    const missing = ids.filter((id) => !answers[id]);
    if (this.unasked)
      markLacking(...missing.map((id) => this.sections[id]!)); // the user is told once they are needed
    else if (missing.length) CVAlert.show('提示', `ID为${missing.join()}的组合型材没有找到截面信息！`);
    this.commandEnd();
  }

  /** Also what was refused is asked for again: without its members a profile has no size. */
  override commandEnd(): void {
    if (!this.success) markLacking(...Object.values(this.sections));
    super.commandEnd();
  }
}
