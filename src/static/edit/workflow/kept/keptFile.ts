import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import type { HolderOrderData } from '@edit/document/plan/HolderOrderData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { sheetsOf } from '@edit/document/plan/sheetsOf';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { recordOfPeople, unsavedPeople } from '../people';
import { seriesFields } from '../saving/seriesFields';
import { sizeFields } from '../saving/sizeFields';

/** A plan as this device keeps it: its drawing, and what servers have beside that. */
export function fileOf(plan: ProjectData): JsonMap {
  const { customer, order } = DWConfig.instance;
  const buyer = order.placable ? customer.data : null;
  const options = plan.modules.flatMap((module) => module.orderOptions ?? []);
  return {
    ...plan.toJSONObject(),
    orderOptions: OrderOptionUtil.exportRaws(plan, options),
    thumbBytes: plan.thumbData,
    // Servers keep them beside the plan: the lines and discounts that the user has given.
    ...(plan.price && { priceSheets: sheetsOf(plan) }),
    label: plan.label,
    customername: plan.user || (buyer?.label ?? ''),
    customertel: plan.tel || (buyer?.tel ?? ''),
    localId: plan.localId,
    unanswered: plan.unanswered,
    record: recordOf(plan),
  };
}

/** As a server keeps it beside the drawing. */
export function recordOf(plan: ProjectData): JsonMap {
  const { order, project } = DWConfig.instance;
  const { height, length } = sizeFields(plan);
  return {
    ...plan.data,
    ...seriesFields(plan.currHost),
    color_name: plan.currHost?.colors.lables,
    plan_l: length,
    plan_h: height,
    placing: plan.placing,
    groupID: project.groupID,
    storedModules: plan.storedModules,
    storedPlace: plan.storedPlace,
    isReplaced: ReferLogics.instance.project.work.isReplaced,
    order_sn: order.data?.order_sn,
    order_file: '', // else the server's answers would replace the kept ones
    order_id: '',
    rec_id: '',
    line: null, // of an order that it was in
    people: null,
    ...(order.placable ? { ...recordOfPeople(), storedPeople: order.data?.people } : recordOfLine(order)),
  };
}

/** The plan's line in its order, with what was typed for both. */
const recordOfLine = ({ orderID, rec, recID }: HolderOrderData): JsonMap => ({
  buyer_name: DWConfig.instance.customer.data?.label,
  order_id: orderID,
  rec_id: recID,
  line: rec.unsaved,
  people: unsavedPeople(),
});
