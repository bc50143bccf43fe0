import type { StoreData } from '@edit/catalog/business/StoreData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Logger } from '@edit/framework/messages/Logger';
import { assign } from '@edit/framework/records/assign';
import { parseMap } from '@edit/framework/records/VO';
import { flashvars } from '@edit/framework/session/flashvars';
import { RunMode } from '@edit/framework/session/RunMode';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { LoadDataCommand } from '../http/LoadDataCommand';
import { errorOf, type Reply } from '../http/Reply';
import { ResponseCacheDB } from '../http/ResponseCacheDB';
import { START_QUESTIONS } from '../http/START_QUESTIONS';

/** The store that the editor runs for. Its record names the server that all later loads ask. */
export class StoreLoadDataCommand extends LoadDataCommand {
  /** Why the store that the address names can't be used; empty when it can. */
  private refusal = '';

  /** @param next what is asked at once when the server is known, though it has its turn later */
  constructor(private readonly next: () => readonly LoadDataCommand[] = () => []) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { store } = this.config;
    if (!store.data) return this.commandEnd();
    this.logics.design.displayLoading(true, '加载账户数据...');
    const question = START_QUESTIONS.store(this.config, this.refusal ? '' : store.data.storeID);
    Logger.log(`开始 ${question[0]} -- ${JSON.stringify(question[1])}`);
    this.processLoad(...question);
  }

  override processResult(reply: Reply): void {
    Logger.log(`接受${JSON.stringify(reply)}`);
    const store = this.config.store.data;
    const datas = parseMap(this.payloadOf(reply));
    if (store && datas) {
      store.parse(datas, false);
      if (this.config.runMode === RunMode.CVN) this.enter(store);
      if (this.refusal) CVPrompt.show(`${this.refusal}，或您没有权限使用。已改用您所属的门店！`);
      this.config.autoSplit = store.autoSplit === '2';
      for (const command of this.next()) command.askEarly();
    }
    this.commandEnd();
  }

  /**
   * An address may name a store that the user doesn't belong to. Their own takes its place: without its terms all that is
   * drawn would be quoted at wrong prices.
   */
  override processError(reply: Reply): void | Promise<void> {
    if (this.refusal) return super.processError(reply);
    this.refusal = errorOf(reply) || '门店无效';
  }

  override commandEnd(): void {
    if (this.refusal && !this.success && this.vars.store_id !== '') this.processExecute();
    else super.commandEnd();
  }

  /** On the platform, a session works with the servers and as the dealer of its store. */
  private enter(store: StoreData): void {
    const { config } = this;
    const host = store.erpHost(config.cvnHost ?? '');
    if (host) config.erpHost = flashvars.erpHost = host;
    config.store.storeID = flashvars.store_id = store.storeID;
    StorageUtil.keep('store_id', store.storeID);
    void ResponseCacheDB.instance.init(); // later loads wait for its answer
    const { storeID, sellerName, sellerTel, discount, magnification } = store;
    assign(config.dealer.data!, {
      storeID,
      storeName: store.name,
      storeNumber: store.number,
      showCCName: '',
      sellerName,
      sellerTel,
      discount,
      magnification,
    });
    this.logics.dealer.restoreAddress();
  }
}
