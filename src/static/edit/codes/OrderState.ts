/** Names of the order states: 0 to 5 are the platform's, 10 to 40 those of the ERP servers. */
export abstract class OrderState {
  static readonly MAP: Readonly<Record<string, string>> = {
    0: '已取消',
    1: '新订单',
    2: '未量尺',
    3: '未下单',
    4: '已下单',
    5: '厂家接单',
    10: '新订单',
    12: '财务未审核',
    14: '待终审',
    20: '待排产',
    21: '待入库',
    22: '待发货',
    40: '已完工',
  };
}
