import type { OrderData } from '@edit/catalog/business/OrderData';
import type { SchemePartData } from '@edit/catalog/schemes/SchemePartData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { RunMode } from '@edit/framework/session/RunMode';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { DateTextUtil } from '@edit/framework/utils/DateTextUtil';
import type { PartFrameData } from '../frames/PartFrameData';
import type { AreaData } from '../graph/AreaData';
import { boundsOf } from './moduleBounds';
import { OpenPlan } from './OpenPlan';
import { PlanExport } from './PlanExport';
import type { ProjectData } from './ProjectData';

/**
 * Answers what concerns a whole plan. Here stand the lookups and rules; the bases hold chains of modules, outlines and
 * sizes, and the plan file.
 */
export class ProjectUtil extends PlanExport {
  // --- lookups ---

  static retrieveMainScheme(plan: ProjectData): SchemePartData | null {
    return ProjectUtil.retrieveMainArea(plan)?.frame?.scheme ?? null;
  }

  static retrieveMainFrame(plan: ProjectData | null = OpenPlan.data): PartFrameData | null {
    return plan?.mainFrame ?? null;
  }

  /** The main module's number. */
  static retrieveMainBale(plan: ProjectData | null = OpenPlan.data): string {
    return (plan?.mainFrame ?? plan?.mainCorner)?.bale ?? '';
  }

  /** The area of the leftmost frame, the upper of two. */
  static retrieveLTArea(plan: ProjectData): AreaData | null {
    return first(plan, (a, b) => a.left - b.left || a.top - b.top)?.area ?? null;
  }

  /** The area of the uppermost frame, the left one of two. */
  static retrieveTLArea(plan: ProjectData): AreaData | null {
    return first(plan, (a, b) => a.top - b.top || a.left - b.left)?.area ?? null;
  }

  static retrieveBottomFrame(plan: ProjectData): PartFrameData | null {
    return first(plan, (a, b) => b.bottom - a.bottom);
  }

  static retrieveFrameMain(frames: readonly PartFrameData[]): PartFrameData | null {
    return frames.find((frame) => frame.main) ?? null;
  }

  /** The open plan, or one of the list of plans. */
  static retrieveData(id: string): ProjectData | null {
    const { data, list } = DWConfig.instance.project;
    return data?.id === id ? data : (list.find((plan) => plan.id === id) ?? null);
  }

  // --- rules ---

  /** A plan is saved where it came from. */
  static retrieveSavable(): boolean {
    const { runMode, project } = DWConfig.instance;
    return !project.planType || (runMode === RunMode.ERP) === (project.planType === RunMode.ERP);
  }

  /** Whether the open plan may be changed. */
  static retrieveEditable(): boolean {
    return Boolean(DWConfig.instance.permission) || (ProjectUtil.retrieveSavable() && !ProjectUtil.retrieveLock());
  }

  /**
   * The notice that the user can't change the open plan; empty when they can. An order that has gone on is made as it
   * is. Before that, the clerk who looks after the order may change its plans; a plan without an order is changed by
   * its maker.
   */
  static retrieveLock(): string {
    const { permission, order, project, yun } = DWConfig.instance;
    if (permission) return '';
    const { data } = order;
    if (data && !data.open) return Number(data.state) === 0 ? '订单已取消，不能修改' : '已下单，不能修改';
    if (data?.id) return ProjectUtil.retrieveOrderLock(data);
    const plan = project.data;
    return plan?.id && yun.isMine && isOthers(plan.clerkID) ? `方案由${plan.user_name}设计，不能修改` : '';
  }

  /** The notice that another clerk looks after an order; empty when none does. */
  static retrieveOrderLock({ add_userid, add_username, order_sn }: OrderData): string {
    if (DWConfig.instance.permission || !isOthers(add_userid)) return '';
    return `订单 ${order_sn} 由${add_username}负责，不能修改`;
  }

  static retrievePlacable(): boolean {
    return !DWConfig.instance.order.orderID;
  }

  static retrieveOrderEditable(): boolean {
    const { order, setting } = DWConfig.instance;
    return !order.rec.yungoods_sn || setting.isAllowModifyOrder;
  }

  /** One of OrderState. */
  static retrieveDefaultOrderState(): number {
    return DWConfig.instance.runMode === RunMode.ERP ? 10 : 1;
  }

  /** Whether the plan is one frame on sill bars, and whether new ones may be added. */
  static singleSillFrame(plan: ProjectData): { newSill: boolean; valid: boolean } {
    let sills = 0;
    let frames = 0;
    let fixedCorner = false;
    let number = '';
    for (const part of plan.parts.toArray()) {
      if (isPart(part, PartCode.SECTION_SILL)) {
        sills++;
        number = part.number;
      } else if (isPart(part, PartCode.FRAME)) frames++;
      else if (isPart(part, PartCode.CORNER)) fixedCorner = !part.isFree;
      if (frames > 1 || fixedCorner) break;
    }
    const valid = sills > 0 && frames === 1 && !fixedCorner && DWConfig.instance.runMode === RunMode.CVN;
    return { newSill: number !== 'WS', valid };
  }

  /** Whether the catalog has a newer design of some frame, mullion or leaf of the open plan. */
  static checkSchemesUpdated(): boolean {
    const parts = OpenPlan.data?.partsOf(PartCode.FRAME, PartCode.STICK, PartCode.LEAF) ?? [];
    return parts.some(
      ({ editTime, template }) => editTime < ((template as { editTime?: number } | null)?.editTime ?? 0),
    );
  }

  // --- names ---

  static createName(now = new Date()): string {
    return `新建方案${now.getMonth() + 1}${now.getDate()}${now.getHours()}${now.getMinutes()}`;
  }

  /** Whether the name was made by `createName`. */
  static isCreated(name: string): boolean {
    return /^新建方案\d+$/.test(name);
  }

  /** Ends in a fraction, as the numbers that the servers store always have. */
  static createNumber(now = new Date()): string {
    return `CV${DateTextUtil.format(now, 'YYYYMMDDHHMISSMS')}${1000 * Math.random()}`;
  }
}

type Box = NonNullable<ReturnType<typeof boundsOf>>;

/** The frame that comes first when the frames' bounds are compared; of equal ones the first in the plan. */
function first(plan: ProjectData, compare: (a: Box, b: Box) => number): PartFrameData | null {
  let best: { frame: PartFrameData; bounds: Box } | null = null;
  for (const frame of plan.frames) {
    const bounds = boundsOf(frame);
    if (bounds && (!best || compare(bounds, best.bounds) < 0)) best = { frame, bounds };
  }
  return best?.frame ?? null;
}

/** Whether the record is another clerk's, and the user doesn't lead the store. The server decides on unknown clerks. */
function isOthers(clerkID: string): boolean {
  const { local } = StorageUtil;
  const user = local.getItem('clerk_id');
  return Boolean(clerkID && user) && clerkID !== user && local.getItem('is_clerk') === '2';
}
