import type { ProjectData } from '@edit/document/plan/ProjectData';
import { parseMap } from '@edit/framework/records/VO';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';

/**
 * The corners of an outline that no frame has taken so far. Odd openings are measured corner by corner, and the tablet put
 * down in between: they lie on the device, and belong to their plan.
 */
export class KeptOutline {
  private plan: ProjectData | null = null;
  private name = '';

  /** @returns the corners that were drawn last in this plan */
  open(plan: ProjectData): readonly PointLike[] {
    this.follow(plan);
    const name = nameOf(plan);
    // New plans share a name until they have a place. What was drawn in the last one isn't meant.
    if (this.plan && this.plan !== plan && this.name === name) this.drop();
    this.plan = plan;
    this.name = name;
    return (parseMap(StorageUtil.local.getItem(name))?.points ?? []) as readonly PointLike[];
  }

  keep(points: readonly PointLike[]): void {
    this.follow(this.plan);
    if (points.length < 2) return this.drop();
    StorageUtil.keep(this.name, JSON.stringify({ points: points.map(({ x, y }) => ({ x, y })) }));
  }

  drop(): void {
    StorageUtil.local.removeItem(this.name);
  }

  /** A plan that is kept or stored for the first time has another name from then on. */
  follow(plan: ProjectData | null): void {
    if (!plan || plan !== this.plan || this.name === nameOf(plan)) return;
    const corners = StorageUtil.local.getItem(this.name);
    this.drop();
    this.name = nameOf(plan);
    if (corners) StorageUtil.keep(this.name, corners);
  }
}

const nameOf = ({ id, localId }: ProjectData): string =>
  `${StorageUtil.DRAFT}outline ${id || localId} ${LocalPlanUtil.owner}`;
