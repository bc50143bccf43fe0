import { OrderData } from '@edit/catalog/business/OrderData';
import { parseMap } from '@edit/framework/records/VO';
import { RunMode } from '@edit/framework/session/RunMode';
import { DataUtil } from '@edit/framework/utils/DataUtil';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import { given } from '../requestIDs';

export interface OrderSearch {
  readonly order_sn?: string;
  readonly service_store?: string;
  readonly buyer_name?: string;
  readonly buyer_phone?: string;
  readonly start_date?: string;
  readonly end_date?: string;
  /** Without a search, new orders. */
  readonly order_state?: string;
}

const TEXTS = ['start_date', 'end_date', 'order_sn', 'buyer_name', 'buyer_phone', 'service_store'] as const;

/** A page of the orders. */
export class OrderListLoadCommand extends LoadDataCommand {
  /** The load that was started last: only its answer is shown, since others may list orders that take no more plans. */
  private static wanted: OrderListLoadCommand | null = null;

  constructor(
    private readonly page = 1,
    private readonly brandID: string | null = null,
    private readonly search: OrderSearch | null = null,
  ) {
    super({ revokable: false });
    OrderListLoadCommand.wanted = this;
  }

  private get isWanted(): boolean {
    return OrderListLoadCommand.wanted === this;
  }

  override processExecute(): void {
    const { page, brandID, search } = this;
    const fresh = this.config.runMode === RunMode.ERP ? '10' : '1';
    this.processCall('orders/list', {
      currentPage: page,
      pageSize: 20,
      skey: '',
      ...Object.fromEntries(TEXTS.map((name) => [name, search?.[name] ?? ''])),
      order_state: search ? (search.order_state ?? '') : fresh,
      ...given({ brand_id: brandID }),
    });
  }

  /** The former page stays until there is a new one. */
  override processResult(reply: Reply): void {
    const payload = parseMap(this.payloadOf(reply));
    if (payload && this.isWanted) {
      const { orderList } = this.config;
      const page = parseMap(payload.pagination) ?? {};
      orderList.total = Number(page.totalpage ?? 0);
      orderList.current = Number(page.current ?? 0);
      orderList.list = DataUtil.resolveArr(null, payload.list as object[], OrderData) ?? [];
    }
    this.commandEnd();
  }

  /** The panel waits for the end, also when no answer has come. */
  override commandEnd(): void {
    if (this.isWanted) this.views.orderManager?.setListData(!this.success);
    super.commandEnd();
  }
}
