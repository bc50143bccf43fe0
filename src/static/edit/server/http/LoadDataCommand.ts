import { DWCommand } from '@edit/framework/commands/DWCommand';
import type { CommandOptions } from '@edit/framework/commands/RevokableCommand';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Failures } from '@edit/framework/messages/Failures';
import { parseMap } from '@edit/framework/records/VO';
import { Network } from '@edit/framework/session/Network';
import { RunMode } from '@edit/framework/session/RunMode';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { HttpUtils, type PostOptions } from './HttpUtils';
import { codeOf, errorOf, type Reply } from './Reply';
import type { Fields } from './request';

/** Longest text of a field that a message shows. */
const SHOWN = 100;
/** Of all fields together: a plan that is saved has some sixty. */
const MOST = 300;

const shorten = (text: string, length: number): string => (text.length > length ? `${text.slice(0, length)}…` : text);

export interface LoadOptions extends Pick<PostOptions, 'timeoutSec' | 'cache' | 'shared'> {
  method?: 'post' | 'get';
}

export type ChangeOptions = Pick<PostOptions, 'timeoutSec'>;

/** Marks that a reply came well, but couldn't be worked with. */
class HandlingError extends Error {}

/**
 * Base of the commands that ask a server. Whatever it answers, the command ends, and the user reads why when it failed.
 *
 *     override processExecute(): void {
 *       this.processLoad(`${this.config.erpHost}api/setting/list`, {});
 *     }
 *
 *     override processResult({ datas }: Reply): void {
 *       this.config.setting.parse(parseMap(datas), false);
 *       this.commandEnd();
 *     }
 */
export class LoadDataCommand extends DWCommand {
  url = '';
  /** As sent last. */
  vars: Fields = {};
  method = '';
  protected accepted = true;
  private early = false;
  /** Whether no true answer has come. Asking again may help then, unlike after a refusal. */
  lost = false;
  /**
   * Others have changed the record after the `base_time` that was sent, so that nothing was done. The sender takes over
   * their changes and sends again.
   */
  overtaken = false;
  /** Ends the wait of `untilEnd`. */
  private goOn = (): void => {};

  constructor({ revokable = true }: Pick<CommandOptions, 'revokable'> = {}) {
    super({ sync: false, revokable });
  }

  /** False from the request to a good reply. A command that has nothing to ask succeeds. */
  get success(): boolean {
    return this.accepted && !this.failed;
  }

  /** Sends the question now. Another command of this kind then finds the answer on its way. */
  askEarly(): void {
    this.early = true;
    this.ask();
  }

  /** Only sends the question. */
  protected ask(): void {
    void this.processExecute();
  }

  /** @param vars without the session key */
  processLoad(
    url: string,
    vars: Fields,
    { method = 'post', timeoutSec = 18, cache = false, shared = cache }: LoadOptions = {},
  ): void {
    if (this.early) return void HttpUtils.askEarly(url, { key: this.config.key ?? '', ...vars }, { timeoutSec, cache });
    this.accepted = false;
    this.lost = true; // until it comes
    this.url = url;
    this.vars = { key: this.config.key ?? '', ...vars };
    this.method = method;
    const onFault = (failure: unknown): void => this.http_faultHandler(failure);
    if (method === 'get') {
      const onResult = ({ data }: { data: unknown }): void => this.http_resultHandler({ result: data });
      HttpUtils.get(url, this.vars, onResult, onFault, { timeoutSec, cache });
    } else {
      const onResult = (reply: { result: unknown }): void => this.http_resultHandler(reply);
      HttpUtils.post(url, this.vars, onResult, onFault, { timeoutSec, cache, shared, unasked: this.unasked });
    }
  }

  /**
   * As `processLoad`, for what adds or changes something. It has an id, by which a server does it once: browsers send a
   * request again by themselves when the connection closes before its answer.
   * @param vars bring the id of a press that got no answer, to be sent once more
   */
  protected processChange(url: string, vars: Fields, { timeoutSec }: ChangeOptions = {}): void {
    this.processLoad(url, { request_id: UUIDUtil.createUID(), ...vars }, { timeoutSec });
  }

  /**
   * Asks the server that the session works for: both the store's own and the platform answer such calls.
   * @param call module and function, such as "orders/list"
   */
  protected processCall(call: string, vars: Fields, timeoutSec = 18, platformCall = call): void {
    const { fields, url } = this.locate(call, platformCall, vars);
    this.processLoad(url, fields, { timeoutSec });
  }

  /** As `processCall`, for what adds or changes something. */
  protected changeCall(call: string, vars: Fields, options: ChangeOptions = {}, platformCall = call): void {
    const { fields, url } = this.locate(call, platformCall, vars);
    this.processChange(url, fields, options);
  }

  /** For a request in the midst of other work, which goes on once the command has dealt with the answer. */
  protected untilEnd(send: () => void): Promise<void> {
    return new Promise((resolve) => {
      this.goOn = resolve;
      send();
    });
  }

  /** Also one that was closed before its answer came. */
  override commandEnd(): void {
    this.goOn();
    super.commandEnd();
  }

  private locate(call: string, platformCall: string, vars: Fields): { url: string; fields: Fields } {
    const { runMode, erpHost, cvnHost } = this.config;
    if (runMode === RunMode.ERP) return { url: `${erpHost}api/${call}`, fields: vars };
    const [app, fnn] = platformCall.split('/');
    return { url: `${cvnHost}mapi/index.php`, fields: { ...vars, app, fnn } };
  }

  /** Whether a good reply says what it has to; one that doesn't was spoilt on its way. */
  protected isWhole(_reply: Reply): boolean {
    return true;
  }

  /** The work with a good reply. It ends the command, or answers a promise that does. */
  processResult(_reply: Reply): void | Promise<void> {}

  /** What a question was answered with. A reply without it is told like an empty one, and doesn't count as a good one. */
  protected payloadOf({ datas }: Reply): unknown {
    if (datas != null) return datas;
    this.accepted = false;
    this.lost = true;
    if (!this.unasked) this.processEmpty();
    return null;
  }

  // What else a server may answer, for the user. After each of these the command has ended.

  processParse(body: unknown): void {
    if (Network.isLost) return this.processFault(body);
    const text = typeof body === 'string' ? body : JSON.stringify(body);
    CVAlert.show('303：', `解析数据出错！\nurl:${this.url}\ndata:${text.slice(0, SHOWN)}`);
  }

  processFault(failure: unknown): void {
    if (Network.isLost) return void CVPrompt.show('当前没有网络，部分数据没有加载'); // which the user knows already
    const { key, ...fields } = this.vars;
    const shown = JSON.stringify(fields, (_name, value: unknown) =>
      typeof value === 'string' ? shorten(value, SHOWN) : value,
    );
    const text = '不能连接服务器，请检查本地设置，服务器，防火墙，以及网络是否连通！';
    CVAlert.show('301：', `${text}\nurl:${this.url}--${shorten(shown, MOST)}`);
  }

  processEmpty(): void {
    CVAlert.show('302:', `返回数据为空，请检查url：\n${this.url}`);
  }

  /** The session has expired. */
  processHome(): void {
    HttpUtils.returnToHome();
  }

  /** The server refuses. Where the user has a choice then, the answer is a promise that waits for it. */
  processError(reply: Reply): void | Promise<void> {
    if (!this.overtaken) CVPrompt.show(`${codeOf(reply)}：${errorOf(reply)}\n${this.url}`);
  }

  /** A code that isn't known here. */
  processDefault(reply: Reply = {}): void {
    const reason = errorOf(reply) || '服务器返回异常，请稍后重试！';
    CVPrompt.show(`${codeOf(reply)}：${reason}\n${this.url}`);
  }

  http_resultHandler({ result }: { readonly result?: unknown }): void {
    this.classify(result).catch((error: unknown) => {
      if (this.executing) this.http_faultHandler(new HandlingError('', { cause: error }));
      else Failures.report(error);
    });
  }

  private async classify(result: unknown): Promise<void> {
    const reply = parseMap(result) as Reply | null;
    const code = reply && codeOf(reply);
    this.lost = code === '200' ? !this.isWhole(reply!) : code !== '400';
    this.overtaken = code === '400' && Boolean(parseMap(reply!.datas)?.edit_time);
    if (code === '200') {
      this.accepted = true;
      const work = this.processResult(reply!);
      if (!work) return;
      await work;
    } else if (!this.unasked) {
      const choice = this.tell(result, reply, code);
      if (choice) await choice;
    }
    this.commandEnd();
  }

  private tell(result: unknown, reply: Reply | null, code: string | null): void | Promise<void> {
    if (result == null || result === '') this.processEmpty();
    else if (!reply) this.processParse(result);
    else if (code === '401') this.processHome();
    else if (code === '400') return this.processError(reply);
    else this.processDefault(reply);
  }

  http_faultHandler(failure: unknown): void {
    this.accepted = false;
    try {
      if (failure instanceof HandlingError) Failures.report(failure.cause);
      else if (!this.unasked) this.processFault(failure);
      this.commandEnd();
    } catch (error) {
      this.commandFail(error);
    }
  }

  /** For commands with work that can be given up. */
  cancel(): void {}
}
