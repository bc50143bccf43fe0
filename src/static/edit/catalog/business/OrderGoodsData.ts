import { ValidateStateUtil } from '@edit/codes/ValidateStateUtil';
import { BaseData } from '@edit/framework/records/BaseData';
import { pick } from '@edit/framework/records/pick';
import { num, record, text, toggle } from '@edit/framework/records/record';

const TYPED = ['goods_num', 'remark', 'order_type', 'install'] as const;

/** A line of an order: a plan that was placed in it. */
export class OrderGoodsData extends record(BaseData, {
  /** Of the order. */
  id: text('order_id'),
  goods_sn: text('goods_sn'),
  goods_name: text('goods_name'),
  goods_price: text('goods_price', '0'),
  sell_price: text('sell_price', '0'),
  goods_num: num('goods_num', 1),
  goods_uint: text('goods_uint'),
  goods_image: text('goods_image'),
  /** Several values with "|" between them, the area last. */
  goods_spec: text('goods_spec'),
  color_name: text('color_name'),
  goods_amount: num('goods_amount', 0),
  settle_amount: num('Settle_amount', 0),
  plan_id: text('plan_id'),
  discount: text('store_discount'),
  brand_name: text('brand_name'),
  bom_name: text('sys_name'),
  product_name: text('pro_name'),
  /** Validation state of the plan. */
  check_type: text('check_type'),
  saveState: text('saveState'),
  order_type: text('order_type'),
  edit_time: text('edit_time'),
  /** Goods number on the platform. */
  yungoods_sn: text('yungoods_sn'),
  remark: text('remark'),
  /** The customer may still change the plan. */
  customer_editor: toggle('customer_editor'),
  be_optimize: toggle('be_pre_optimize'),
  be_schedule: toggle('be_schedule'),
  be_quote: toggle('be_quote'),
}) {
  declare selected: boolean;
  declare validating: boolean;
  declare planName: string | undefined;
  /** Where the window is installed; not every server says it. */
  declare install: string | undefined;
  /** Whether it was sent without an answer: the server may have it, even if it was taken back since. */
  declare isUnsure: boolean;

  constructor(raw?: object | string | null) {
    super(raw, 'order');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.selected ??= false;
    this.validating ??= false;
    this.isUnsure ??= false;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const { install, planname } = (this.data.extends ?? {}) as Readonly<Record<string, string | undefined>>;
    this.planName = planname;
    this.install = install;
  }

  get stored(): OrderGoodsData {
    return new OrderGoodsData(this.raw);
  }

  /** The typed values that the server doesn't have. */
  get unsaved(): Partial<Pick<OrderGoodsData, (typeof TYPED)[number]>> {
    const { stored } = this;
    return pick(this as OrderGoodsData, ...TYPED.filter((key) => this.isUnsure || this[key] !== stored[key]));
  }

  /** As the server has it. */
  restore(): void {
    this.parse(this.raw);
  }

  get rec_id(): string {
    return this.getProperty('rec_id') as string;
  }

  set rec_id(_value: string) {}

  get goods_acreage(): string {
    const { goods_spec } = this;
    return goods_spec.slice(goods_spec.lastIndexOf('|') + 1);
  }

  get validateState(): string {
    return this.validating ? '数据验证中' : ValidateStateUtil.getValidateState(Number(this.check_type));
  }

  get validateColor(): number {
    return this.validating ? 0 : parseInt(ValidateStateUtil.getValidateColor(Number(this.check_type)).slice(1), 16);
  }
}
