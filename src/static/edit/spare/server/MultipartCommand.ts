import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { parseMap } from '@edit/framework/records/VO';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { codeOf, errorOf, type Reply } from '@edit/server/http/Reply';
import { MultipartUtil, type UploadEvent, type UploadForm } from './MultipartUtil';

/** Longest text of a field that a message shows. */
const SHOWN = 100;

/** Base of the commands that upload a form. Whatever the server answers, the form is released and the command ends. */
export class MultipartCommand extends DWCommand {
  /** While it is under way. */
  protected form: UploadForm | null = null;
  /** In seconds, of the last upload. */
  timeout = 0;
  /** Failures since the last reply. */
  errorCount = 0;

  constructor() {
    super({ sync: false, revokable: false });
  }

  processLoad(form: UploadForm, timeoutSec = 300): void {
    this.form = form;
    this.timeout = timeoutSec;
    MultipartUtil.load(
      form,
      timeoutSec,
      (event) => this.http_resultHandler(event),
      (failure) => this.http_faultHandler(failure),
    );
  }

  /** Ends the command too; false when it has no upload under way. */
  cancelLoad(): boolean {
    if (!this.form || !MultipartUtil.cancel()) return false;
    this.finish();
    return true;
  }

  /** The work with a good reply. */
  processResult(_reply: Reply): void {}

  // What else may come of an upload.

  /** @param failure none when the upload couldn't even start */
  processFault(failure?: unknown): void {
    if (failure == null) {
      CVAlert.show('001：', '请求后台接口错误，可能某个参数有问题！');
      return;
    }
    let text = '不能连接服务器，请检查本地设置，服务器，防火墙，以及网络是否连通！\nurl:';
    this.form?.forEach((value) => {
      if (value !== this.config.key) text += `${String(value).slice(0, SHOWN)}\n`;
    });
    CVAlert.show('301：', text);
  }

  /** Also for a reply that can't be read. */
  processEmpty(): void {
    CVAlert.show('302:', `返回数据为空，请检查url：\n${this.form?.url}`);
  }

  /** The session has expired. */
  processHome(): void {
    HttpUtils.returnToHome();
  }

  processError(reply: Reply): void {
    CVPrompt.show(`${codeOf(reply)}：${errorOf(reply)}\n${this.form?.url}`);
  }

  /** A code that isn't known here. */
  processDefault(_reply: Reply): void {}

  http_resultHandler({ target }: UploadEvent): void {
    this.errorCount = 0;
    this.finish(() => {
      const reply = parseMap(target.data) as Reply | null;
      const code = reply && codeOf(reply);
      if (!reply) this.processEmpty();
      else if (code === '200') this.processResult(reply);
      else if (code === '401') this.processHome();
      else if (code === '400') this.processError(reply);
      else this.processDefault(reply);
    });
  }

  http_faultHandler(failure?: unknown): void {
    this.errorCount++;
    this.finish(() => this.processFault(failure));
  }

  private finish(work?: () => void): void {
    try {
      work?.();
    } catch (error) {
      this.commandFail(error);
    }
    this.form?.free();
    this.form = null;
    this.commandEnd();
  }
}
