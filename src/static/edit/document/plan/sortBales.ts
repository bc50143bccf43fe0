import { FanType } from '@edit/codes/FanType';
import { PartCode } from '@edit/codes/PartCode';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { PartFanData } from '../leaves/PartFanData';
import type { PartData } from '../parts/PartData';
import type { ProjectData } from './ProjectData';
import { StaticsUtil } from './StaticsUtil';

/** Numbers all parts of the open plan anew, from left to right and from top to bottom. The main frame is the first one. */
export function sortBales(plan: ProjectData): void {
  const { mainFrame } = plan;
  if (mainFrame) mainFrame.bale = `${StaticsUtil.retrieveBaleLabel(mainFrame)}1`;
  const others = plan.frames.filter((frame) => frame !== mainFrame);
  number(others, ({ center }) => center, 2);
  number(plan.partsOf(PartCode.CORNER), ({ center }) => center);
  number(plan.partsOf(PartCode.STICK), ({ edge }) => edge?.lineCenter);
  number(plan.partsOf(PartCode.TRANSFER), ({ area }) => area?.center);
  // Fixed lights and panes that don't open are counted together, each with its own letter.
  const { BRIGHT, GAUZE, GLASS, YARN } = FanType;
  const groupOf = ({ openMode, type }: PartFanData): number => (type === GLASS && !openMode ? BRIGHT : type);
  const fans = plan.partsOf(PartCode.FAN);
  for (const group of [BRIGHT, GLASS, YARN, GAUZE])
    number(
      fans.filter((fan) => groupOf(fan) === group),
      ({ area }) => area?.center,
    );
  StaticsUtil.restoreNumber(plan);
}

function number<T extends PartData & { bale: string }>(
  parts: readonly T[],
  placeOf: (part: T) => PointLike | null | undefined,
  first = 1,
): void {
  const placed = parts.map((part) => {
    const { x, y } = placeOf(part) ?? { x: 0, y: 0 };
    return { part, x: Math.round(x), y: Math.round(y) };
  });
  placed.sort((a, b) => a.x - b.x || a.y - b.y);
  placed.forEach(({ part }, i) => (part.bale = `${StaticsUtil.retrieveBaleLabel(part)}${first + i}`));
}
