import { textOf } from '@edit/framework/records/rawValues';
import { BaseData } from '@edit/framework/records/BaseData';
import { held, record, text } from '@edit/framework/records/record';
import { UIDUtil } from '@edit/framework/utils/UIDUtil';
import { OpenPlan } from '../plan/OpenPlan';
import type { PlanIndex } from '../plan/PlanIndex';
import type { ProjectData } from '../plan/ProjectData';

/** Base of the document's records: each has an id of its own, which no other record of the running editor repeats. */
export class SerialData extends record(BaseData, {
  name: text('name'),
  /** Children that the plan's index can't know, see `ChildrenUtil`. */
  ownChildren: held<readonly SerialData[] | undefined>(undefined),
}) {
  /** Whether the id is settled; a class whose `__initProp` leaves it alone keeps its id at later parses. */
  declare idInitialized: boolean;
  /** The plan's map that holds this record; it keeps its indexes by the record's links. */
  declare home: PlanIndex<SerialData> | undefined;

  constructor(raw?: object | string | null, rootName = 'serial') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    this.idInitialized = false;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    this.home?.update(this);
    if (this.idInitialized) return;
    const { id } = this.data;
    if (id == null || id === '') this.data.id = UIDUtil.generate();
    else UIDUtil.regist(String(id));
    this.idInitialized = true;
  }

  override written(key?: string): void {
    this.home?.update(this, key);
  }

  /** Links lead into the record's own plan, whichever is open. */
  override getLink(key: string, find: (id: string) => unknown): unknown {
    const known = this.knownLink(key);
    if (known) return known;
    const plan = this.home?.plan;
    return !plan || plan === OpenPlan.data ? super.getLink(key, find) : this.linkWithin(plan, key, find);
  }

  // By itself: a function inside the above would cost each of the many links that are known already.
  private linkWithin(plan: ProjectData, key: string, find: (id: string) => unknown): unknown {
    return OpenPlan.within(plan, () => super.getLink(key, find));
  }

  /** Ids of the records that one of the plan's indexes finds this one by. */
  idsOf(link: string): readonly string[] {
    const id = this.data[link];
    return id == null || id === '' ? [] : [textOf(id)];
  }
}
