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

  /** Who draws, and for which store. Others don't see their plans. */
  static get owner(): string {
    return ownerOf(StorageUtil.local.getItem('clerk_id') ?? '');
  }

  /**
   * Rejects when the browser has no room for it, or keeps nothing at all.
   * @param isWanted else it only outlives the page, and what the user wants kept stays beside it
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
      void globalThis.navigator?.storage?.persist?.(); // a full disk mustn't cost it
    }
    try {
      await plans.put(kept, outdated);
    } catch (error) {
      if (isWanted && former) wanted.set(localId, former);
      else if (isWanted) wanted.delete(localId);
      if (isNew) plan.localId = ''; // there is no copy that a save would have to follow
      throw error;
    }
  }

  /** The user has cleared what they had kept, and drawn another window: both are theirs, and each goes its own way. */
  static leaveOther(plan: ProjectData): void {
    const kept = LocalPlanUtil.wanted.get(plan.localId);
    if (!kept || !plan.modules.length) return;
    const parts = [kept.file.parts ?? []].flat() as readonly { readonly id?: string }[];
    if (plan.modules.some(({ id }) => parts.some((part) => part.id === id))) return;
    LocalPlanUtil.forget(plan);
    plan.localId = '';
    if (!plan.id) plan.unanswered = { own: '', copy: '' }; // what was to make that one doesn't make this one
  }

  /**
   * The page may end before a server answers: what this device has of the plan knows what was sent. What the user has had
   * kept else stays as it was then.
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

  /** While a copy of the plan is stored, what this device has of the plan itself stays as it is. */
  static async storeCopy(plan: ProjectData, store: () => Promise<void>): Promise<void> {
    LocalPlanUtil.leaveOther(plan);
    const { id, localId, unanswered } = plan;
    if (!id && !LocalPlanUtil.isWanted(plan)) return store(); // there is no other plan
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

  /** The plan becomes a copy that has yet to be stored. What this device has of it is the copy's from now on. */
  static becomeCopy(plan: ProjectData): void {
    const staysKept = LocalPlanUtil.outlivesCopy(plan);
    LocalPlanUtil.refused.delete(plan.localId);
    if (!staysKept) return;
    LocalPlanUtil.forget(plan);
    plan.localId = '';
  }

  /**
   * What the user wants kept of a plan is for the plan itself, unless that doesn't take it any more, or it is another window
   * that was begun in its place.
   */
  private static outlivesCopy({ localId }: Kept): boolean {
    const { refused, wanted } = LocalPlanUtil;
    const kept = wanted.get(localId);
    const isOwn = kept !== undefined && !parseMap(kept.file.record)?.isReplaced;
    return isOwn && !refused.has(localId) && !ProjectUtil.retrieveLock();
  }

  /** The server doesn't take what was changed of the plan: a copy that has it is made in its place. */
  static refuse({ localId }: Kept): void {
    LocalPlanUtil.refused.add(localId);
  }

  /**
   * The server has the plan.
   * @param drawnOn what was drawn since is kept in the place of all that was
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
    // The server may have failed to say who was drawing.
    const own = (await plans.all()).filter((plan) => [owner, ownerOf('')].includes(plan.owner));
    for (const plan of own) if (plan.isWanted) wanted.set(plan.id, plan);
    const newest = new Map(own.sort((a, b) => a.time - b.time).map((plan) => [localIdOf(plan), plan]));
    return [...newest.values()].sort((a, b) => b.time - a.time);
  }

  /** How many plans wait for the user to bring them to a server. */
  static get waiting(): number {
    return LocalPlanUtil.wanted.size;
  }

  /** The user doesn't want the plan any more, in any of its states. */
  static remove(id: string): Promise<void> {
    return LocalPlanUtil.settle({ localId: id.replace(DRAFT, '') });
  }

  /** The user has it kept, and can't lose it with the page. */
  static isWanted({ localId }: Kept): boolean {
    return LocalPlanUtil.wanted.has(localId);
  }

  /** Nothing of the plan is unsaved any more. What the user wants kept stays as it was then. */
  static forget(plan: Kept): void {
    const { localId } = plan;
    if (!localId) return;
    const id = LocalPlanUtil.isWanted(plan) ? draftOf(localId) : localId;
    LocalPlanUtil.plans.delete(id).catch(log);
  }
}

/** What a server says of a plan that it gets. */
const KNOWN = ['id', 'edit_time', 'placing', 'order_id', 'rec_id'];

type Kept = Pick<ProjectData, 'localId'>;

const ownerOf = (member: string): string => `${DWConfig.instance.store.storeID ?? ''} ${member}`;

const log = (error: unknown): void => Logger.log(error);

/** Where the changes to a plan lie that the user hasn't had kept. */
const draftOf = (localId: string): string => localId + DRAFT;
const DRAFT = ' draft';

/** Earlier versions kept plans in the page's storage, where nobody found them. They say nothing of who has drawn them. */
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
