import type { Module } from '@edit/codes/kinds';
import type { AreaData } from '../graph/AreaData';
import type { AreaSubData } from '../graph/AreaSubData';
import type { PartData } from '../parts/PartData';
import type { ProjectData } from './ProjectData';

/**
 * Which frames and corner posts have changed, with all that is in them, by edits, undo and redo alike. Each reader
 * remembers the time of its last look:
 *
 *     const changed = plan.changes.since(this.seen);
 *     this.seen = plan.changes.now;
 */
export class PlanChanges {
  private time = 0;
  private readonly times = new WeakMap<Module, number>();

  constructor(private readonly plan: ProjectData) {}

  /** Grows whenever a module has changed. */
  get now(): number {
    this.settle();
    return this.time;
  }

  /** Grows whenever a part, edge or area is written: something may belong elsewhere, see `PlanMemo`. */
  get structure(): number {
    const { areas, edges, parts } = this.plan;
    return areas.revision + edges.revision + parts.revision;
  }

  /** Grows whenever anything of the design is written. */
  get places(): number {
    return this.structure + this.plan.vertexes.revision;
  }

  /** When a module was last changed; 0 for one that is as it was opened. */
  of(module: Module): number {
    this.settle();
    return this.times.get(module) ?? 0;
  }

  /** Those in the plan that have changed after a time. */
  since(time: number): Module[] {
    return this.now > time ? this.plan.modules.filter((module) => this.of(module) > time) : [];
  }

  /** Finds the modules of all records that were written. */
  private settle(): void {
    const { areas, edges, parts, vertexes } = this.plan;
    if (!vertexes.recent.size && !edges.recent.size && !areas.recent.size && !parts.recent.size) return;
    const found = new Set<Module | null>();
    const around = new Set<AreaData | null>(areas.recent);
    const lines = new Set(edges.recent);
    for (const { id, hostEdge } of vertexes.recent) {
      for (const area of areas.find('vertex', id)) around.add(area);
      if (hostEdge) lines.add(hostEdge);
    }
    for (const { area, superEdge } of lines) {
      around.add(area);
      found.add((superEdge.superPart as PartData | null)?.host ?? null);
    }
    for (const area of around) if (area) found.add(hostOfArea(area, this.plan));
    for (const part of parts.recent) found.add(part.host);
    for (const index of [vertexes, edges, areas, parts]) index.recent.clear();
    this.time++;
    for (const module of found) if (module) this.times.set(module, this.time);
  }
}

/** Damaged plans have areas without a class of their own, so only links are asked. */
function hostOfArea(area: AreaData, { parts }: ProjectData): Module | null {
  let top = area as AreaSubData;
  while (top.parent) top = top.parent as AreaSubData;
  const [part] = [...parts.find('areaID', top.id), ...parts.find('areaStickFanID', top.id)];
  return part?.host ?? null;
}
