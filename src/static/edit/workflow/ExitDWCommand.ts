import { DWCommand } from '@edit/framework/commands/DWCommand';
import { QueueClearCommand } from '@edit/framework/commands/QueueClearCommand';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { RunMode } from '@edit/framework/session/RunMode';
import { D3InvokeType } from '@edit/model3d/D3InvokeType';
import { HistoryBackCommand } from './HistoryBackCommand';
import { ProjectCloseCommand } from './ProjectCloseCommand';

/** Pages of the store's server that list orders, by the kind of order that the plan came from. */
const ORDER_PAGES: Readonly<Record<string, string>> = { '1': 'newolist', '2': 'cslist', '3': 'cwlist' };

/** Leaves the editor for the page that the session came from. */
export class ExitDWCommand extends DWCommand {
  /** Whether the last run has left. */
  left = false;

  /** @param save only once the plan has been saved well */
  constructor(readonly save: boolean) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { config } = this;
    this.left = !this.save || Boolean(config.project.data?.saveSuccess);
    if (!this.left) return void CVAlert.show('303：', '方案没有保存成功！');
    this.logics.project.work.giveUp();
    const series = config.modeling.modelingID && config.project.data?.mainFrame?.bom?.id;
    if (config.redirect === 'net') closeHost();
    else if (series) goTo(`${config.erpHost}prodesign/info/${encodeURIComponent(series)}/windowslist`);
    else if (config.runMode === RunMode.ERP) this.leaveStore();
    else this.leavePlatform();
    this.presenter.execute(new QueueClearCommand());
  }

  private leaveStore(): void {
    const { erpHost, order, orderType } = this.config;
    const page = ORDER_PAGES[orderType ?? ''];
    if (page) goTo(`${erpHost}Order/${page}?state=${encodeURIComponent(order.orderID)}`);
    else new HistoryBackCommand().execute();
  }

  /** The editor stays there without a plan, unless it has a page of its own to go back to. */
  private leavePlatform(): void {
    const { config, logics, presenter } = this;
    const { backurl, invokeType, pagcurrent, tabkeyw } = config.yun;
    logics.toolBar.switchMode('editor');
    logics.d3Preview.free();
    logics.project.resetOrder(false);
    presenter.execute(new ProjectCloseCommand());
    if (invokeType !== D3InvokeType.ALONE) return;
    if (!backurl) return window.location.reload();
    const state = new URLSearchParams({ tabkeyw, pagcurrent });
    goTo(tabkeyw && pagcurrent ? `${backurl}?${state}` : backurl);
  }
}

function goTo(address: string): void {
  window.location.href = address;
}

/** The page that hosts the editor may offer a way to close it. */
function closeHost(): void {
  (window as { closeAudi?: () => void }).closeAudi?.();
}
