import { EventBus } from '@edit/framework/messages/EventBus';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { ProjectData } from './ProjectData';

/** The open plan and the list of plans. */
export class HolderProjectData {
  /** The plan that the session was started for. */
  projectID = '';
  /** A plan whose group the next new one joins, unless the user wants it elsewhere or opens another plan first. */
  groupID = '';
  /** Kind of server that the open plan belongs to: a RunMode. */
  planType = '';
  /** What the plan's form does once it is confirmed: "create", "save", "saveAs", "finish" or "publish". */
  saveType = '';
  printable = false;
  /** One page of the list; these carry the server's fields alone. */
  list: ProjectData[] = [];
  /** Plans next to an opened one, by id. */
  listMap = new KeyedCollection<ProjectData>();
  /** The shown page, the number of pages and of plans. */
  current = 0;
  total = 0;
  nums = 0;
  private open: ProjectData | null = null;

  get data(): ProjectData | null {
    return this.open;
  }

  /** Only a saved and validated plan can be printed. */
  set data(plan: ProjectData | null) {
    this.open = plan;
    if (!plan) return;
    if (plan.id) this.groupID = '';
    plan.parseSerials();
    this.printable = plan.id !== '' && !plan.needValidate;
    EventBus.emit('printable', this.printable);
  }
}
