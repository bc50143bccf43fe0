import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartData } from '../parts/PartData';
import { PartUtil } from '../parts/PartUtil';
import type { ProjectData } from './ProjectData';

const { CORNER, FRAME, METAL_FAN, METAL_FRAME, SECTION_SILL } = PartCode;

/**
 * Whether a part has lost its place in the design: the edge or area that it lies on, or the part that holds it. Nobody
 * would make it or charge for it.
 */
export function isLoose(part: PartData, { areas, edges, parts }: ProjectData): boolean {
  const [edge] = part.idsOf('edgeID');
  const [area] = part.idsOf('areaID');
  const [parent] = part.idsOf('parentID');
  if ((edge && !edges.get(edge)) || (area && !areas.get(area)) || (parent && !parts.get(parent))) return true;
  if (!part.code || !(part.code in PartUtil.DATAS)) return false; // what an unknown kind needs can't be told
  const isPlaced = edge || area || isPart(part, METAL_FAN, METAL_FRAME);
  return !isPlaced || !(parent || isPart(part, FRAME, CORNER, SECTION_SILL));
}
