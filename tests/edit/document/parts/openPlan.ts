import { AreaTopData } from '@edit/document/graph/AreaTopData';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { registerRecords } from '@edit/document/registerRecords';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { catalogConfig } from '../../catalog/catalogConfig';

/** An empty plan, open in an editor with an empty catalog. */
export function openPlan(): ProjectData {
  registerRecords();
  catalogConfig();
  DWConfig.instance.project = { data: null, listMap: new Map() } as never;
  const plan = new ProjectData({});
  DWConfig.instance.project.data = plan;
  return plan;
}

/** Enters parts in the open plan, as a plan file lists them. */
export function addParts(...raws: JsonMap[]): PartData[] {
  const parts = raws.map((raw) => PartUtil.createData(raw));
  for (const part of parts) PartUtil.registData(part, false);
  return parts;
}

export function addPart<T extends PartData>(raw: JsonMap): T {
  return addParts(raw)[0] as T;
}

/** A rectangular opening with its corners and its sides: left, top, right, bottom. */
export function addArea(id: string, width: number, height: number, x = 0, y = 0): AreaTopData {
  const corners = [
    [x, y + height],
    [x, y],
    [x + width, y],
    [x + width, y + height],
  ];
  const area = new AreaTopData({
    id,
    code: 0,
    vertex: corners.map(([left, top], i) => ({ id: `${id}v${i}`, x: left, z: top })),
    edge: corners.map((_corner, i) => ({
      id: `${id}e${i}`,
      code: 0,
      index: i,
      p1ID: `${id}v${i}`,
      p2ID: `${id}v${(i + 1) % 4}`,
      areaID: id,
    })),
  });
  DWConfig.instance.project.data!.areas.set(id, area);
  return area;
}
