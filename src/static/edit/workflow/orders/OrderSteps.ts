import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { DWConfig } from '@edit/framework/session/DWConfig';

/** What must hold before a plan goes into an order. */
export class OrderSteps extends NoInstance {
  /** Why the plan can't be ordered now, as the user reads it; null when it can. */
  static hindrance(plan: ProjectData | null, { modeling, order }: DWConfig): string | null {
    if (!order.placable) return order.recID ? '方案已在订单中' : '方案保存后即加入当前订单，无需下单';
    if (!plan || plan.empty) return '方案内容为空';
    if (!plan.passValidate) return '请先进行数据验证';
    if (plan.passValidate === ValidateStateConsts.FAILED) return '方案验算未通过，请按验证提示修改后再下单';
    return modeling.modelingID ? '窗库模型不能下单' : null;
  }
}
