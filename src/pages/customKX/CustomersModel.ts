import { reactive } from 'vue';
import { askCustomers, type CustomerRecord } from '@phone/comm/customers';
import { isSameID } from '@phone/comm/orders/orderRights';
import { PagedList } from '@phone/comm/PagedList';
import type { Fields } from '@phone/comm/requests/plusHttp';
import { type Outcome, sendNew } from '@phone/comm/requests/press';
import { readSettings } from '@phone/comm/requests/readSettings';
import { sendChange } from '@phone/comm/requests/sendChange';
import type { Confirm } from '@phone/components/frames/confirm';
import { isManager, useStore } from '@phone/store';

export interface CustomerSearch {
  client_sn: string;
  true_name: string;
  project_address: string;
  clerk_id: string;
  client_type: string;
}

/** The store's customers. */
export class CustomersModel {
  private readonly store = useStore();
  readonly list = new PagedList<CustomerRecord>({
    ask: ({ clerk_id, ...fields }) => {
      void this.loadSettings();
      return askCustomers('list', { get_name: 1, pageSize: 10, ...fields, clerk_id: clerk_id || 'all' });
    },
  });
  /** Whether customers may be added and changed here. Reactive by itself, since the list's requests write to it. */
  settings = reactive<{ design_customer_add?: string; design_customer_edit?: string }>({});
  private isSettled = false;

  onLoad(): void {
    void this.list.reload();
    void this.store.loadClerks(true); // also clerks who are new
  }

  /** Loads the settings with each request of the list, until they have come. */
  private async loadSettings(): Promise<void> {
    const settings = !this.isSettled && (await readSettings('design_customer_add', 'design_customer_edit'));
    if (!settings) return;
    this.isSettled = true;
    Object.assign(this.settings, settings);
  }

  get canAdd(): boolean {
    return this.settings.design_customer_add === '1';
  }

  /** Owners change every customer, clerks their own, unless the store has switched that off. */
  canEdit({ clerk_id }: CustomerRecord): boolean {
    if (this.settings.design_customer_edit === '2') return false;
    const { currentStore } = this.store;
    return (
      isManager(currentStore) || (String(currentStore.is_clerk) === '2' && isSameID(currentStore.clerk_id, clerk_id))
    );
  }

  search({ client_sn, true_name, project_address, clerk_id, client_type }: CustomerSearch): void {
    void this.list.find({ buyer_sn: client_sn, buyer_name: true_name, project_address, clerk_id, client_type });
  }

  /** Stores a customer. True when the server has accepted it. */
  async save(wish: Fields): Promise<Outcome> {
    if (wish.id) return this.change('update', wish, '更新成功');
    const outcome = await sendNew(askCustomers('create', wish), '新增成功');
    if (outcome === true) void this.list.find({}); // the search may not find the new one
    return outcome;
  }

  remove({ edit_time: base_time, id, true_name }: CustomerRecord, confirm: Confirm): void {
    const question = `确定删除顾客: ${true_name ?? ''}? 删除不可恢复!`;
    confirm.show(question, () => this.change('delete', { id, base_time }, '删除成功'));
  }

  private async change(call: 'update' | 'delete', fields: Fields, done: string): Promise<boolean> {
    const isDone = await sendChange(`customer ${String(fields.id)}`, () => askCustomers(call, fields), done);
    // Also after a lost answer to a deletion: the customer may be gone.
    if (isDone || call === 'delete') void this.list.refresh();
    return isDone;
  }
}
