import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { parseMap } from '@edit/framework/records/VO';
import { DataUtil } from '@edit/framework/utils/DataUtil';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { codeOf, isPayload, type Reply } from '@edit/server/http/Reply';
import { VenderData } from '../catalog/VenderData';

/** The suppliers of profiles. */
export class LoadVenderListCommand extends DWCommand {
  constructor() {
    super({ sync: false, revokable: false });
  }

  override processExecute(): void {
    const { key, erpHost } = this.config;
    const fail = (): void => {
      CVPrompt.show('型材加载失败！');
      this.commandEnd();
    };
    const show = ({ result }: { result: unknown }): void => {
      const reply = parseMap(result) as Reply | null;
      if (reply && codeOf(reply) === '401') return this.commandEnd(); // told already
      if (!reply || !isPayload(reply)) return fail();
      const venders = DataUtil.resolveArr(null, parseMap(reply.datas)?.list as object[], VenderData) ?? [];
      this.config.venderList = [{ label: '全部', value: '' }, ...venders];
      this.commandEnd();
    };
    HttpUtils.post(`${erpHost}api/vender/list`, { key, pageSize: 50 }, show, fail);
  }
}
