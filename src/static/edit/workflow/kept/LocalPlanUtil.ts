import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { Logger } from '@edit/framework/messages/Logger';
import { assign } from '@edit/framework/records/assign';
import { cloneJson } from '@edit/framework/records/cloneJson';
import { pick } from '@edit/framework/records/pick';
import { parseMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { HAS_DATABASES } from '@edit/framework/session/openDatabase';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { Base64Util } from '@edit/framework/utils/Base64Util';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import {
  BrowserPlanTable,
  type KeptPlan,
  type KeptPlanTable,
  localIdOf,
  MemoryPlanTable,
} from '@shared/plans/KeptPlanTable';
import { fileOf, recordOf } from './keptFile';

/**
 * Plans that only this device has: kept without a network, or left unsaved when their page went away.
 *
 *     await LocalPlanUtil.keep(plan); // in place of what was kept of it before
 *     const [newest] = await LocalPlanUtil.list(); // of who is signed in
 *     logics.project.open(newest.file, { local: true }); // as it was: with its id, order, customer and photos, and unsaved
 *     await LocalPlanUtil.remove(newest.id); // once the server has it
 */
export class LocalPlanUtil extends NoInstance {
  private static table: KeptPlanTable | null = null;
  /** Those that the user wants kept, by their `localId`, as far as this page knows. */
  private static readonly wanted = new Map<string, KeptPlan>();
  /** Those whose changes the server has refused. */
  private static readonly refused = new Set<string>();

  private static get plans(): KeptPlanTable {
    return (LocalPlanUtil.table ??= HAS_DATABASES ? new BrowserPlanTable() : new MemoryPlanTable());
  }

  /** The user and the store that kept plans belong to. Others don't see them. */
  static get owner(): string {
    return ownerOf(StorageUtil.local.getItem('clerk_id') ?? '');
  }

  /**
   * Keeps the plan on this device. Rejects when the browser has no room for it, or keeps nothing at all.
   * @param isWanted the user has asked for it. Else it is a draft, beside what the user has kept
   */
  static async keep(plan: ProjectData, isWanted = true): Promise<void> {
    if (isWanted) LocalPlanUtil.leaveOther(plan);
    const isNew = !plan.localId;
    const { localId } = assign(plan, { localId: plan.localId || UUIDUtil.createUID() });
    const { owner, plans, wanted } = LocalPlanUtil;
    const former = wanted.get(localId);
    const draft = draftOf(localId);
    const [id, outdated] = former && !isWanted ? [draft] : [localId, draft];
    const kept: KeptPlan = cloneJson({ id, owner, time: Date.now(), isWanted, file: fileOf(plan) });
    StorageUtil.ownPlan = localId;
    if (isWanted) {
      wanted.set(localId, kept);
      void globalThis.navigator?.storage?.persist?.(); // so that the browser doesn't delete it when the disk is full
    }
    try {
      await plans.put(kept, outdated);
    } catch (error) {
      if (isWanted && former) wanted.set(localId, former);
      else if (isWanted) wanted.delete(localId);
      if (isNew) plan.localId = ''; // nothing was kept
      throw error;
    }
  }

  /** Leaves what was kept of the plan to itself when none of its frames are left: the user has drawn another window. */
  static leaveOther(plan: ProjectData): void {
    const kept = LocalPlanUtil.wanted.get(plan.localId);
    if (!kept || !plan.modules.length) return;
    const parts = [kept.file.parts ?? []].flat() as readonly { readonly id?: string }[];
    if (plan.modules.some(({ id }) => parts.some((part) => part.id === id))) return;
    LocalPlanUtil.forget(plan);
    plan.localId = '';
    if (!plan.id) plan.unanswered = { own: '', copy: '' }; // the unanswered calls were about the kept one
  }

  /**
   * Notes in the kept plan what was sent to a server and what it has answered, since the page may end at any time. The
   * drawing that the user has kept stays as it was then.
   */
  static update(plan: ProjectData): void {
    const { localId } = plan;
    if (!localId) return;
    const { plans, wanted } = LocalPlanUtil;
    const former = wanted.get(localId);
    if (!former || ReferLogics.instance.project.work.isUnsaved) LocalPlanUtil.keep(plan, false).catch(log);
    if (!former) return;
    const now = recordOf(plan);
    const record = { ...parseMap(former.file.record), ...pick(now, ...KNOWN) };
    const file = { ...former.file, unanswered: plan.unanswered, record };
    const kept: KeptPlan = cloneJson({ ...former, file });
    wanted.set(localId, kept);
    plans.put(kept).catch(log);
  }

  /** Stores a copy of the plan. Meanwhile, what this device has kept of the plan itself stays as it is. */
  static async storeCopy(plan: ProjectData, store: () => Promise<void>): Promise<void> {
    LocalPlanUtil.leaveOther(plan);
    const { id, localId, unanswered } = plan;
    if (!id && !LocalPlanUtil.isWanted(plan)) return store(); // nothing else exists of the plan
    const staysKept = LocalPlanUtil.outlivesCopy(plan);
    assign(plan, { localId: '', unanswered: { own: unanswered.copy, copy: '' } });
    try {
      await store();
    } finally {
      const isStored = plan.id !== id;
      if (isStored && !staysKept) LocalPlanUtil.settle({ localId }).catch(log);
      else LocalPlanUtil.forget(isStored ? { localId } : plan); // only the copy has the unsaved changes then
      if (!isStored) {
        assign(plan, { localId, unanswered: { ...unanswered, copy: plan.unanswered.own } });
        LocalPlanUtil.update(plan);
      }
    }
  }

  /** Makes the plan a copy that isn't stored yet. What was kept of it goes with the copy, unless it outlives that. */
  static becomeCopy(plan: ProjectData): void {
    const staysKept = LocalPlanUtil.outlivesCopy(plan);
    LocalPlanUtil.refused.delete(plan.localId);
    if (!staysKept) return;
    LocalPlanUtil.forget(plan);
    plan.localId = '';
  }

  /**
   * Whether what the user has kept stays with the plan itself when a copy is made. It doesn't when the server takes no
   * changes to the plan any more, or when another window was begun in its place.
   */
  private static outlivesCopy({ localId }: Kept): boolean {
    const { refused, wanted } = LocalPlanUtil;
    const kept = wanted.get(localId);
    const isOwn = kept !== undefined && !parseMap(kept.file.record)?.isReplaced;
    return isOwn && !refused.has(localId) && !ProjectUtil.retrieveLock();
  }

  /** To be called when the server refuses changes to the plan: a copy then takes over what was kept. */
  static refuse({ localId }: Kept): void {
    LocalPlanUtil.refused.add(localId);
  }

  /**
   * To be called when the server has the plan: deletes what was kept of it.
   * @param drawnOn the plan, if it was drawn on since: it is kept in place of the former one
   */
  static async settle({ localId }: Kept, drawnOn: ProjectData | null = null): Promise<void> {
    const { plans, refused, wanted } = LocalPlanUtil;
    wanted.delete(localId);
    refused.delete(localId);
    if (drawnOn) return LocalPlanUtil.keep(drawnOn, false);
    if (localId) await Promise.all([localId, draftOf(localId)].map((id) => plans.delete(id)));
  }

  /** Each plan in its newest state, the latest first. */
  static async list(): Promise<readonly KeptPlan[]> {
    const { owner, plans, wanted } = LocalPlanUtil;
    await takeFormer((plan) => plans.put({ ...plan, owner }));
    // Also plans without a user: the server may have failed to name them.
    const own = (await plans.all()).filter((plan) => [owner, ownerOf('')].includes(plan.owner));
    for (const plan of own) if (plan.isWanted) wanted.set(plan.id, plan);
    const newest = new Map(own.sort((a, b) => a.time - b.time).map((plan) => [localIdOf(plan), plan]));
    return [...newest.values()].sort((a, b) => b.time - a.time);
  }

  /** How many plans wait for the user to bring them to a server. */
  static get waiting(): number {
    return LocalPlanUtil.wanted.size;
  }

  /** Deletes a plan that was kept, with its draft. */
  static remove(id: string): Promise<void> {
    return LocalPlanUtil.settle({ localId: id.replace(DRAFT, '') });
  }

  /** Whether the user has asked to keep the plan. */
  static isWanted({ localId }: Kept): boolean {
    return LocalPlanUtil.wanted.has(localId);
  }

  /** Deletes the unsaved changes of a plan. What the user has kept stays. */
  static forget(plan: Kept): void {
    const { localId } = plan;
    if (!localId) return;
    const id = LocalPlanUtil.isWanted(plan) ? draftOf(localId) : localId;
    LocalPlanUtil.plans.delete(id).catch(log);
  }
}

/** What changes in the record of a plan when it is sent to a server. */
const KNOWN = ['id', 'edit_time', 'placing', 'order_id', 'rec_id'];

type Kept = Pick<ProjectData, 'localId'>;

const ownerOf = (member: string): string => `${DWConfig.instance.store.storeID ?? ''} ${member}`;

const log = (error: unknown): void => Logger.log(error);

/** Id of a plan's draft, with the changes that the user hasn't asked to keep. */
const draftOf = (localId: string): string => localId + DRAFT;
const DRAFT = ' draft';

/** Takes over plans that earlier versions have kept in the page's storage, without their owners. */
async function takeFormer(put: (plan: Omit<KeptPlan, 'owner'>) => Promise<void>): Promise<void> {
  const { local } = StorageUtil;
  const plans = parseMap(`{"entries":${local.getItem(StorageUtil.PLANS)}}`)?.entries;
  if (!Array.isArray(plans)) return; // none, or nothing that can be read
  for (const { data, key: id } of plans as readonly { readonly key: string; readonly data: string }[]) {
    const file = parseMap(Base64Util.decode(data));
    if (file) await put({ id, time: Date.now(), isWanted: true, file });
  }
  local.removeItem(StorageUtil.PLANS);
}
