/** How lists show the outcome of a plan's last validation, by its code. */
export const VALIDATE_STATUS_STYLES: Readonly<Record<string, { key: string; text: string; status: string }>> = {
  0: { key: '#000000', text: '未验算', status: 'default' },
  1: { key: 'green', text: '验算成功', status: 'success' },
  2: { key: 'red', text: '验算失败', status: 'error' },
  3: { key: '#1890ff', text: '限制警告', status: 'processing' },
  4: { key: 'orange', text: '限制不通过', status: 'warning' },
};

/** The fields that aren't empty, for a search. */
export function dropEmptyKeys<T extends object>(fields: T): Partial<T> {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value)) as Partial<T>;
}

/** Why a plan isn't deleted. @param order number of the one that works by it */
export const whyKept = (order: string): string => `订单 ${order} 正在使用该方案，不能删除`;

/** Names a plan in the question before it is deleted: others may have the same name. */
export const whatGoes = (name = '', customer = ''): string =>
  `${name}${customer && `（${customer}）`} 不可恢复，请谨慎操作`;
