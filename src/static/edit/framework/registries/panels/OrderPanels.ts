import type { CustomerData } from '@edit/catalog/business/CustomerData';
import type { DealerData } from '@edit/catalog/business/DealerData';
import type { OrderSearch } from '@edit/server/business/OrderListLoadCommand';
import type { Panel } from './Panel';

/** Places a new order. */
export interface OrderPanel extends Panel {
  setDealerData(): void;
  setCustomerData(): void;
  /** Whether each frame becomes a line of its own. */
  settingSplitT(split: boolean): void;
  /** @param state "editing", "loading" or "failure" */
  switchState(state: string, message: string): void;
}

/** The list of orders. */
export interface OrderManagerPanel extends Panel {
  /** What its fields look for. */
  readonly search: OrderSearch;
  /** @param mode "manager" or "bind" */
  setCurrentState(mode: string): void;
  /** @param isLost the page that was asked for didn't come */
  setListData(isLost?: boolean): void;
  setCustomer(customer: CustomerData): void;
  setDealer(dealer: DealerData): void;
  setOrderListEnabled(enabled: boolean): void;
  /** How binding goes: "idle", "loading", "split" or "failure". */
  switchState(state: string, message: string): void;
}

/** The open order beside the drawing. */
export interface OrderMainPanel {
  /** @param show slides it in */
  setData(order: object | null, show?: boolean): void;
  /** The open plan's line is current again. */
  restoreRec(): void;
}
