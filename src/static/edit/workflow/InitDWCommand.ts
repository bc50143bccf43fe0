import { StoreData } from '@edit/catalog/business/StoreData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { ModelingData } from '@edit/catalog/products/ModelingData';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { Boot } from '@edit/framework/session/Boot';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import type { Flashvars } from '@edit/framework/session/flashvars';
import { LocalSettingsStore } from '@edit/framework/session/LocalSettingsStore';
import { RunMode } from '@edit/framework/session/RunMode';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { ObjectUtil } from '@edit/framework/utils/ObjectUtil';
import { D3InvokeType } from '@edit/model3d/D3InvokeType';
import { HTTPUtil } from '@edit/server/http/HTTPUtil';
import { HttpUtils } from '@edit/server/http/HttpUtils';

/** What a page that opens a design leaves in the storage, for this session only. */
const HANDED_OVER = ['sys_id', 'brand_id', 'pro_id', 'orderid', 'plan_id', 'guid'];

/** First of the start: takes over what the page was opened with and what the user prefers, and makes an empty plan. */
export class InitDWCommand extends DWCommand {
  constructor(private readonly boot: Flashvars) {
    super({ revokable: false });
    const { local } = StorageUtil;
    for (const key of ['sys_id', 'brand_id', 'pro_id'] as const) boot[key] = local.getItem(key) || boot[key];
    setTimeout(() => HANDED_OVER.forEach((key) => local.removeItem(key)), 3000);
  }

  override processExecute(): void {
    this.readSession();
    this.readChoices();
    this.readSettings();
    this.createFills();
    this.createPlan();
    this.createStore();
  }

  private readSession(): void {
    const { boot, config } = this;
    if (boot.runMode) config.runMode = boot.runMode === RunMode.ERP ? RunMode.ERP : RunMode.CVN;
    config.key = boot.key || Boot.readData('key');
    config.permission = toFlag(boot.permission, false);
    config.offical = Boot.own(normalURL(boot.offical));
    config.cvnHost = normalURL(boot.cvnHost);
    config.erpHost = normalURL(boot.erpHost);
    config.showGuild = false;
    config.redirect = boot.redirect ?? null;
    config.orderType = normalID(boot.ordertype);
    if (config.runMode === RunMode.ERP || !Object.hasOwn(boot, 'invokeType')) return;
    config.yun.invokeType = Number(normalID(boot.invokeType));
    if (config.yun.invokeType !== D3InvokeType.ALONE) return;
    config.yun.backurl = Boot.own(normalURL(boot.backurl));
    config.yun.tabkeyw = normalID(boot.tabkeyw) ?? '';
    config.yun.pagcurrent = normalID(boot.pagcurrent) ?? '';
  }

  private readChoices(): void {
    const { boot, config } = this;
    config.store.storeID = normalID(boot.store_id);
    config.order.orderID = normalID(boot.orderid) ?? '';
    config.order.recID = normalID(boot.rec_id) ?? '';
    config.order.intentionID = normalID(boot.guid);
    config.brand.brandID = normalID(boot.brand_id);
    config.bom.bomID = normalID(boot.sys_id);
    config.product.productID = normalID(boot.pro_id);
    config.project.projectID = normalID(boot.plan_id) ?? '';
    config.project.planType = boot.planType === RunMode.ERP ? RunMode.ERP : RunMode.CVN;
    config.modeling.modelingID = normalID(boot.modeling_id);
  }

  private readSettings(): void {
    const { config } = this;
    const { data } = LocalSettingsStore.getLocal(DesignConsts.TITLE);
    config.metalRulerMode = toNumber(data.metalRulerMode, 0);
    config.shortKeyEnabled = toFlag(data.shortKeyEnabled, true);
    config.successiveRuler = toFlag(data.successiveRuler, false);
    config.savingPublishTip = toFlag(data.savingPublishTip, true);
    config.maxHistoryLength = toNumber(data.maxHistoryLength, 10);
    this.presenter.queue.maxHistoryLength = config.maxHistoryLength;
    const { fonts } = data;
    if (!fonts) return;
    config.fonts.sizeRuler = Number(fonts.sizeRuler) || 70;
    config.fonts.sizeLeaf = Number(fonts.sizeLeaf) || 30;
    config.fonts.sizeMemo = Number(fonts.sizeMemo) || 80;
    config.fonts.sizeBale = Number(fonts.sizeBale) || 50;
    config.fonts.sizeGlass = Number(fonts.sizeGlass) || 30;
  }

  /** Stand for any glass, screen and mesh until one is chosen. */
  private createFills(): void {
    const { glasses, yarns, gauzes } = this.config.profile;
    const [glass, yarn, gauze] = [ProfileUtil.createGlass(), ProfileUtil.createYarn(), ProfileUtil.createGauze()];
    glasses.set(glass.id, glass);
    yarns.set(yarn.id, yarn);
    gauzes.set(gauze.id, gauze);
  }

  private createPlan(): void {
    this.config.project.data = new ProjectData({
      planname: ProjectUtil.createName(),
      customername: '',
      customertel: '',
      version: this.config.version.version,
      order_state: this.config.runMode === RunMode.ERP ? '10' : '1',
    });
  }

  private createStore(): void {
    const { store, modeling } = this.config;
    if (store.storeID) store.data = new StoreData({ store_id: store.storeID });
    else CVAlert.show('错误：', '缺少厂家ID', null, { label: '确定', callback: () => HttpUtils.returnToHome() });
    modeling.data = modeling.modelingID ? new ModelingData({ id: modeling.modelingID }) : modeling.empty;
  }
}

const toFlag = (value: unknown, def: boolean): boolean => ObjectUtil.convert(value, Boolean, def) as boolean;
const toNumber = (value: unknown, def: number): number => ObjectUtil.convert(value, Number, def) as number;

/** An address of a server, ending with "/". */
function normalURL(url = ''): string {
  if (!url || url === 'undefined') return '';
  const address = HTTPUtil.normalize(url);
  return address.endsWith('/') ? address : `${address}/`;
}

function normalID(id: string | number | null | undefined): string | null {
  const text = String(id ?? '');
  return ['', '0', 'null', 'undefined'].includes(text) ? null : text;
}
