import { CVAlert } from '@edit/framework/messages/CVAlert';

/** As forms call their fields. */
const NAMES = {
  label: '顾客名称',
  tel: '顾客手机',
  communityName: '顾客地址',
  projectAddress: '工程地址',
  sellerName: '联系人',
  sellerTel: '联系方式',
  address: '收货地址',
  goods_num: '数量',
  remark: '子订单备注',
  install: '安装位置',
} as const;

type Values = { readonly [K in keyof typeof NAMES]?: unknown };

/**
 * What was typed here takes the place of what others have written into a record since: the user reads what that was.
 * @param record it is, such as 订单
 * @param own as it was when they typed, and what they have written themselves since
 * @param now as others have left it
 */
export function tellReplaced(record: string, own: readonly Values[], typed: Values, now: Values): void {
  const isReplaced = (key: keyof Values): boolean =>
    key in typed && ![...own, typed].some(({ [key]: text }) => text === now[key]);
  const texts = (Object.keys(NAMES) as (keyof Values)[])
    .filter(isReplaced)
    .map((key) => `${NAMES[key]}：${String(now[key])}`);
  if (!texts.length) return;
  CVAlert.show('提示', `${record}已在别处修改：\n${texts.join('\n')}\n现在保留的是您在这里填写的内容，请核对！`);
}
