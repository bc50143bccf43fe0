/*
 * Keeps the section groups in two forms: the map `groupList`, keyed by group id, and the working
 * list `groupListArr`. Parsing builds the list from the map, and `getGroupList` writes the map
 * anew from the list.
 */
import type { SectionData } from '@edit/catalog/drawings/SectionData';
import { SectionGroupData } from '@edit/catalog/drawings/SectionGroupData';
import { map, num, record, text } from '@edit/framework/records/record';
import { type JsonMap, VO } from '@edit/framework/records/VO';

/** All section groups of a layout. */
export class GroupManageData extends record(VO, {
  groupList: map<Record<string, JsonMap>>('groupList'),
  tracksNum: num('tracksNum', 0),
  refMat: text('refMat'),
  baseMat: text('baseMat'),
}) {
  declare groupListArr: SectionGroupData[];

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    // A missing map gives an empty list, so the loops over the groups need no null check.
    this.groupListArr = Object.entries(this.groupList ?? {}).map(([id, group]) => new SectionGroupData(group, id));
  }

  /** Writes the groups that hold something. */
  getGroupList(base: SectionData): void {
    // Comes before the filter, which goes by the `tracksInfo` of each group.
    for (const group of this.groupListArr) group.getTracksInfo(base);
    const filled = this.groupListArr.filter((group) => group.tracksInfo.length);
    // The id is the key: of two groups with the same id, only the later one is kept in the map.
    this.groupList = Object.fromEntries(filled.map((group) => [group.sectionGroupID, group.toJSONObject()]));
    this.baseMat = base.id;
  }

  updateCheck(value: unknown): void {
    this.setProperty('check', value);
  }
}
