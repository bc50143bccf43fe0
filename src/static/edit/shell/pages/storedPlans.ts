import { parseMap } from '@edit/framework/records/VO';
import { flashvars } from '@edit/framework/session/flashvars';
import { dropEmptyKeys } from '@edit/kit/planLists';
import { HttpClient } from '@edit/server/http/HttpClient';
import { codeOf, errorOf, type Reply } from '@edit/server/http/Reply';
import type { ReplyData } from '@edit/server/http/request';

/** A plan as lists show it. */
export interface PlanItem {
  readonly id: string;
  readonly plan_img?: string;
  readonly sys_name?: string;
  readonly pro_name?: string;
  readonly planname?: string;
  readonly color_name?: string;
  readonly brand_name?: string;
  /** Width and height of the opening, in mm. */
  readonly plan_l?: number | string;
  readonly plan_h?: number | string;
  readonly customername?: string;
  readonly customertel?: string;
  /** Number of the order that works by the plan. */
  readonly order_sn?: string;
  /** Outcome of the last validation. */
  readonly check_type?: number | string;
  /** In seconds. */
  readonly create_time?: number | string;
}

export interface PlanSearch {
  /** The first and the last day. */
  settimearr: readonly string[] | '';
  planname: string;
  brand_name: string;
  sys_name: string;
  customertel: string;
}

export interface PlanPage {
  readonly list: readonly PlanItem[];
  readonly pagination: { readonly current: number; readonly total: number };
}

/** The user has to sign in again. */
export class ExpiredError extends Error {}

/** Ten plans, counting from page 1. Rejects when the server doesn't give them. */
export async function listPlans(search: Partial<PlanSearch>, page: number): Promise<PlanPage> {
  const wish = { ...dropEmptyKeys(search), currentPage: page, setapp: 'userplan', setfnn: 'list' };
  const datas = parseMap(await payloadOf(HttpClient.post(`${flashvars.loginHost}yunapi/mapi/index`, wish)));
  const { current, total } = parseMap(datas?.pagination) ?? {};
  return {
    list: Array.isArray(datas?.list) ? (datas.list as PlanItem[]) : [],
    pagination: { current: Number(current) || page, total: Number(total) || 0 },
  };
}

export async function deletePlan({ id }: PlanItem): Promise<void> {
  await payloadOf(HttpClient.change(`${flashvars.cvnHost}mapi/index.php?app=userplan&fnn=delete`, { id }));
}

/** Rejects with the server's reason, or without a text when there is none. */
async function payloadOf(answer: Promise<ReplyData>): Promise<unknown> {
  const { data } = await answer.catch(() => ({ data: null }));
  const reply: Reply = parseMap(data) ?? {};
  if (codeOf(reply) === '401') throw new ExpiredError(errorOf(reply));
  if (codeOf(reply) !== '200') throw new Error(errorOf(reply));
  return reply.datas;
}
