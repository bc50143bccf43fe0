import type { ProjectData } from '@edit/document/plan/ProjectData';
import { Base64Util } from '@edit/framework/utils/Base64Util';
import { seriesFields } from '../saving/seriesFields';
import type { Fields } from '@edit/server/http/request';

/** Brand, series and product that the plan is made of; a plan of corner posts has no main frame. */
export const productFields = ({ currHost: host, mainFrame }: ProjectData): Fields => seriesFields(mainFrame ?? host);

/** The hole that the plan is made for, in mm. */
export const holeFields = ({ holeHeight, holeThickness, holeWidth }: ProjectData): Fields => ({
  length: holeWidth,
  width: holeThickness,
  height: holeHeight,
});

export const designText = (plan: ProjectData): string =>
  Base64Util.encode(JSON.stringify(plan.toJSONObject(), null, 2));
