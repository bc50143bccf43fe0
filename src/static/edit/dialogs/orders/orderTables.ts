import { DWConfig } from '@edit/framework/session/DWConfig';
import { RunMode } from '@edit/framework/session/RunMode';

/** States of an order as its row in the list names them. */
export const orderStatelist: Readonly<Record<string, string>> = {
  1: '新订单',
  2: '未量尺',
  3: '未下单',
  4: '已下单',
  5: '已接单',
  6: '已驳回订单',
  '000': '已取消',
};

/** An order type that the store doesn't know any more shows its number. */
export const orderTypeLabel = (id: string): string =>
  DWConfig.instance.order.orderTypes.find((type) => type.id === id)?.label ?? id;

export interface OrderStateChoice {
  readonly label: string;
  readonly value: string;
}

const choices = (...pairs: [string, string][]): readonly OrderStateChoice[] =>
  pairs.map(([label, value]) => ({ label, value }));

/** What the list can be narrowed to. A plan can be bound to new orders only. */
const CHOICES = {
  manager: {
    [RunMode.ERP]: choices(
      ['全部', 'all'],
      ['已取消', '0'],
      ['新订单', '10'],
      ['财务未审核', '12'],
      ['待终审', '14'],
      ['待排产', '20'],
      ['待入库', '21'],
      ['待发货', '22'],
      ['已完工', '40'],
    ),
    [RunMode.CVN]: choices(
      ['全部', 'all'],
      ['已取消', '0'],
      ['新订单', '1'],
      ['未量尺', '2'],
      ['未下单', '3'],
      ['已下单', '4'],
      ['厂家接单', '5'],
    ),
  },
  bind: { [RunMode.ERP]: choices(['新订单', '10']), [RunMode.CVN]: choices(['新订单', '1']) },
} as const;

export function stateChoices(mode: 'manager' | 'bind', runMode: string): readonly OrderStateChoice[] {
  return CHOICES[mode][runMode === RunMode.ERP ? RunMode.ERP : RunMode.CVN];
}

/** With equal decimals, so that prices can be compared. What is no number stays as it came. */
export function priceText(price: unknown): string {
  const text = String(price ?? '');
  return text && Number.isFinite(Number(text)) ? Number(text).toFixed(2) : text;
}
