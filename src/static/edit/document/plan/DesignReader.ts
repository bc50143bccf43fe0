import { Logger } from '@edit/framework/messages/Logger';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import { textOf } from '@edit/framework/records/rawValues';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { AreaUtil } from '../graph/AreaUtil';
import { EdgeUtil } from '../graph/EdgeUtil';
import type { SerialData } from '../graph/SerialData';
import { VertexUtil } from '../graph/VertexUtil';
import { PartUtil } from '../parts/PartUtil';
import { isLoose } from './isLoose';
import type { PlanIndex } from './PlanIndex';
import type { ProjectData } from './ProjectData';

/** The plan's lists in the order in which they have to be read: each leads into those before it. */
const LISTS = ['vertexes', 'edges', 'areas', 'parts'] as const;
type List = (typeof LISTS)[number];

export const DESIGN_KEYS: readonly string[] = LISTS;

const NAMES: Readonly<Record<List, string>> = { vertexes: '顶点', edges: '边', areas: '区域', parts: '部件' };

/** What parts keep as records of their own. */
const RECORDS = [
  'colors',
  'layers',
  'lapA',
  'lapB',
  'layout',
  'bordure',
  'hangingFeet',
  'strutRails',
  'fillRails',
  'sapwoodIDs',
  'ruler',
  'fillRuler',
  'rulerOffset',
  'rulerOffsetGround',
  'rulerOffsetFanBottom',
  'rulerHLv2',
  'rulerVLv2',
];

/** No design reaches so far, in mm. */
const FARTHEST = 1_000_000;

/** Entries that one notice names. */
const NAMED = 5;

/**
 * Builds a plan's design from its stored lists. Plans are opened for years, and not all files are sound: what can't be
 * understood is reported and, where it is at least a record, kept for the next save; all else opens.
 */
export class DesignReader {
  /** Names of entries by list and by what is wrong with them. */
  private readonly findings = new Map<string, string[]>();

  constructor(private readonly plan: ProjectData) {}

  /** @param replace empties the lists that the source lacks; else they stay as they are now */
  read(source: JsonMap, replace: boolean): void {
    const { plan } = this;
    const stored = LISTS.map((list) => {
      if (replace || list in source) return { list, entries: asList(source[list]) };
      return {
        list,
        entries: [...plan[list].toArray().map((each) => each.toJSONObject()), ...(plan.unread[list] ?? [])],
      };
    });
    for (const list of LISTS) plan[list].clear();
    for (const { list, entries } of stored) {
      plan.unread[list] = entries.filter((entry) => !this.readEntry(list, entry));
    }
    for (const list of ['edges', 'areas', 'parts'] as const) this.cutLoops(list);
    this.checkLinks();
    this.report();
  }

  /** False when the entry is to be kept as it is. */
  private readEntry(list: List, entry: unknown): boolean {
    if (typeof entry !== 'object' || entry === null || Array.isArray(entry)) {
      this.note(list, '无法识别', textOf(entry));
      return true; // nothing in it that a later version could read
    }
    const { id } = entry as JsonMap;
    const raw = (typeof id === 'object' && id ? { ...entry, id: textOf(id) } : entry) as JsonMap;
    const map = this.plan[list] as PlanIndex<SerialData>;
    const twin = map.get(textOf(raw.id ?? ''));
    if (twin) {
      if (JSON.stringify(twin.raw) !== JSON.stringify(raw)) this.note(list, '编号重复', nameOf(raw));
      return true;
    }
    try {
      if (list === 'parts') {
        if (!raw.id) this.note(list, '缺少编号', nameOf(raw));
        if (RECORDS.some((key) => raw[key] && typeof raw[key] !== 'object'))
          this.note(list, '部分无法识别', nameOf(raw));
        const part = PartUtil.createData(raw);
        map.set(part.id, part);
        return true;
      }
      const util = { vertexes: VertexUtil, edges: EdgeUtil, areas: AreaUtil }[list];
      if (util.retrieveData(raw)) return true;
      this.note(list, '无法识别', nameOf(raw));
    } catch (error) {
      Logger.log(error);
      this.note(list, '无法识别', nameOf(raw));
    }
    return false;
  }

  /** A record that leads to itself by way of its parents has none from then on: nothing could ever climb out. */
  private cutLoops(list: 'edges' | 'areas' | 'parts'): void {
    const map = this.plan[list] as PlanIndex<SerialData>;
    const sound = new Set<SerialData>();
    for (const record of map.toArray()) {
      const path = new Set<SerialData>();
      for (let next: SerialData | undefined = record; next && !sound.has(next);) {
        path.add(next);
        const parent: SerialData | undefined = map.get(next.idsOf('parentID')[0] ?? '');
        if (parent && path.has(parent)) {
          next.setProperty('parentID', undefined);
          this.note(list, '上级关系有误', nameOf(next.data));
        }
        next = parent && path.has(parent) ? undefined : parent;
      }
      for (const each of path) sound.add(each);
    }
  }

  /** Links without which a record has no place in the design. */
  private checkLinks(): void {
    const { vertexes, edges, areas, parts } = this.plan;
    for (const { data, x, y } of vertexes.toArray())
      if (Math.max(Math.abs(x), Math.abs(y)) > FARTHEST) this.note('vertexes', '位置异常', nameOf(data));
    for (const edge of edges.toArray()) if (!edge.p1 || !edge.p2) this.note('edges', '缺少端点', nameOf(edge.data));
    for (const area of areas.toArray()) {
      const { vertex, edge, split } = area.data;
      const named = asList(vertex).length + asList(edge).length + asList(split).length;
      const found = area.vertexes.length + area.edges.length + area.splits.length;
      if (found < named || !area.closed) this.note('areas', '轮廓不完整', nameOf(area.data));
    }
    for (const part of parts.toArray()) if (isLoose(part, this.plan)) this.note('parts', '缺少关联', nameOf(part.data));
  }

  private note(list: List, what: string, name: string): void {
    const key = `${NAMES[list]}|${what}`;
    const names = this.findings.get(key);
    if (names) names.push(name);
    else this.findings.set(key, [name]);
  }

  private report(): void {
    for (const [key, names] of this.findings) {
      const [list, what] = key.split('|');
      const more = names.length > NAMED ? `等${names.length}项` : '';
      const message = `方案中的${list}（${names.slice(0, NAMED).join('、')}${more}）${what}！`;
      Logger.log(message);
      ReferLogics.instance?.notice.tip(new NoticeData(null, message, 'error', '打开方案'));
    }
  }
}

function asList(stored: unknown): readonly unknown[] {
  return stored == null ? [] : Array.isArray(stored) ? stored : [stored];
}

/** What the user may know a record by, else the end of its id. */
function nameOf({ bale, label, id }: JsonMap): string {
  return textOf(
    bale ||
      label ||
      textOf(id ?? '')
        .split('-')
        .at(-1),
  );
}
