import { type Clerk, isManager, useStore } from '@phone/store';
import { isMobile } from '@shared/people/isMobile';
import { FormEdits } from '../forms/FormEdits';
import { FormErrors, isFilled, tidyMobile } from '../forms/FormErrors';
import type { PlanRecord } from '../plans';
import { isSameID } from './orderRights';
import type { Figure, OrderRecord } from './records';

const empty = () => ({
  planname: '',
  customername: '',
  customertel: '',
  project_address: '',
  order_remark: '',
  /** Shown name of the clerk. */
  user_name: '',
  /** Empty for the store itself. */
  clerk_id: '',
  /** `edit_time` of the record, and of the order that says whom a plan is for. */
  base_time: undefined as Figure | undefined,
  order_time: undefined as Figure | undefined,
});

export type EditFields = ReturnType<typeof empty>;

/** An upright list's form for one of its orders or plans. */
export class EditForm {
  fields = empty();
  readonly errors = new FormErrors<EditFields>({
    planname: [[isFilled, '请输入工程名称']],
    customertel: [[(text) => !text || isMobile(text), '手机号不正确']],
  });
  readonly edits = new FormEdits(this.fields);

  /** @param clerks the search's column; its entry for everybody makes room for the store itself */
  constructor(private readonly clerks: readonly Clerk[]) {}

  get columns(): Clerk[] {
    const store: Clerk = { clerk_id: '', clerk_name: '', clerk_truename: useStore().currentStore.name ?? '' };
    return [store, ...this.clerks.filter(({ clerk_id }) => clerk_id !== 'all')];
  }

  /** The notes below telephone and address. */
  get notes() {
    return this.edits.notes('customername', 'customertel', 'project_address');
  }

  fillFromPlan(plan: PlanRecord): void {
    this.edits.fill({
      planname: plan.file_name ?? '',
      customername: plan.customername ?? '',
      customertel: tidyMobile(String(plan.customertel ?? '')),
      project_address: plan.project_address ?? '',
      order_remark: plan.order_remark ?? '',
      user_name: plan.user_name ?? '',
      clerk_id: plan.clerk_id ?? '',
      base_time: plan.edit_time,
      order_time: plan.order_time,
    });
  }

  fillFromOrder(order: OrderRecord): void {
    const { add_userid, add_username, buyer_name, buyer_phone, edit_time, extend_order_common, project_name } = order;
    const clerk = this.clerks.find(({ clerk_id }) => isSameID(clerk_id, add_userid));
    this.edits.fill({
      planname: project_name ?? '',
      customername: buyer_name ?? '',
      customertel: tidyMobile(String(buyer_phone ?? '')),
      project_address: extend_order_common?.street ?? '',
      order_remark: extend_order_common?.order_message ?? '',
      user_name: clerk?.clerk_truename ?? add_username ?? '',
      clerk_id: clerk?.clerk_id ?? (this.isOwn(add_userid) ? '' : (add_userid ?? '')),
      base_time: edit_time,
      order_time: undefined,
    });
  }

  /**
   * Whether the member is the manager who is signed in. Their orders go to the store itself, by an empty id. Others
   * keep their id, also former clerks.
   */
  private isOwn(member: string | undefined): boolean {
    const { currentStore } = useStore();
    return isManager(currentStore) && isSameID(currentStore.clerk_id, member);
  }

  chooseClerk({ clerk_id, clerk_truename }: Clerk): void {
    this.fields.clerk_id = clerk_id;
    this.fields.user_name = clerk_truename;
  }
}

/** How `updatePreOrder` names the fields. */
export const toOrderFields = (order_id: string, fields: EditFields): Record<string, unknown> => ({
  order_id,
  buyer_phone: fields.customertel,
  buyer_name: fields.customername,
  project_name: fields.planname,
  address: fields.project_address,
  order_message: fields.order_remark,
  user_name: fields.user_name,
  clerk_id: fields.clerk_id,
  base_time: fields.base_time,
});
