import { ACCESSORY_SEATS, BEADS, GROOVE, OUTDOORS, PROFILES, SASH_SEATS } from '../definitions/profiles';
import { GLASS } from '../definitions/schemes';
import type { DemoRecord } from '../DemoStore';
import type { Component, Corner, Fan, Leaf, Schemes } from './schemes';
import { membersOf } from './sections';
import { profilesOf } from './seriesSections';

export interface EdgeMaterial extends DemoRecord {
  readonly id: string;
  readonly sys_id: string;
  readonly swname: string;
  readonly sapwoodtype: number;
  readonly mid_arr: readonly string[];
  readonly json_data: {
    readonly tracks_order: number;
    readonly position: string;
    readonly tracksInfo: readonly Placement[];
  };
}

interface Placement extends DemoRecord {
  readonly id: string;
  /** Number of the component: tells two bars of one profile apart. */
  readonly partNo: string;
  /** In mm: inward from the start line of the frame bar or mullion, and outward from the indoor face. */
  readonly x: number;
  readonly y: number;
}

const FRAME = 1;
const SASH = 2;
const TRANSFER = 3;
const CORNER = 4;
const NAMES: Readonly<Record<number, string>> = {
  [FRAME]: '框外',
  [SASH]: '框扇',
  [TRANSFER]: '转换框',
  [CORNER]: '转角',
};

/** The profiles that stand for any glass, screen or mesh when an edge is matched, by sash type. */
const FILLS: Readonly<Record<number, { readonly id: string; readonly number: string; readonly name: string }>> = {
  0: { id: '900', number: 'BL', name: '玻璃' },
  1: { id: '900', number: 'BL', name: '玻璃' },
  3: { id: '901', number: 'SW', name: '纱网' },
  5: { id: '902', number: 'FDW', name: '防盗网' },
};

/**
 * The cross-section of every edge that a user of the series can draw. An edge is matched by exactly the profiles that
 * stand on it, so each way to combine a frame bar or mullion with a leaf needs its record. They serve every edge of an
 * outline (position "0").
 */
export function deriveEdgeMaterials(seriesId: string, schemes: Schemes): EdgeMaterial[] {
  const own = <T extends { readonly sys_id: string }>(list: readonly T[]): T[] =>
    list.filter((item) => item.sys_id === seriesId);
  const stacks = new Stacks();

  const frameSides = own(schemes.frames).flatMap(({ positions }) => positions.map(({ parts }) => parts));
  const mullions = own(schemes.mullions).map(({ parts }) => parts);
  for (const side of [...frameSides, ...mullions])
    for (const profiles of choices(side))
      stacks.add(
        FRAME,
        1,
        side.map((part, i) => standing(part, profiles[i]!)),
      );

  // A leaf may stand at any main bar, also at one that an expression picks.
  const mains = new Map<string, Placement>();
  for (const part of [...frameSides, ...mullions].flat())
    if (part.mpart_id === 'KZL' || part.mpart_id === 'TZL')
      for (const id of profilesOf(part)) mains.set(id, standing(part, id));

  const leaves = own(schemes.leaves);
  const transfers = new Map(schemes.transfers.map((transfer) => [transfer.id, transfer]));
  for (const { conver_id, track } of leaves.flatMap((leaf) => leaf.conver_arr))
    for (const { parts } of transfers.get(conver_id)!.positions)
      for (const main of mains.values())
        for (const profiles of choices(parts))
          stacks.add(TRANSFER, track, [
            main,
            ...parts.map((part, i) => place(part.mpart_id, profiles[i]!, insertLine(main.id), 0)),
          ]);

  for (const leaf of leaves)
    for (const fan of leaf.fans)
      for (const edge of new Set(fan.parts.map(edgeOf))) {
        const parts = fan.parts.filter((part) => edgeOf(part) === edge);
        for (const profiles of choices(parts)) {
          // Between two panels there is no frame bar.
          if (betweenPanels(leaf, fan, edge)) stacks.add(SASH, fan.tracks_order, sashStack(fan, parts, profiles));
          else
            for (const main of mains.values())
              stacks.add(SASH, fan.tracks_order, [main, ...sashStack(fan, parts, profiles, main.id)]);
        }
      }

  return stacks.records(seriesId);
}

/** The panes on both sides of a bar inside an inward sash. Their ids lie behind those of the series' other ones. */
export function deriveSashBarMaterials({ sashMullions }: Schemes): EdgeMaterial[] {
  const found = new Map<string, EdgeMaterial>();
  for (const { parts, sys_id } of sashMullions) {
    const [main, bead] = parts.map(({ default_profile_id: id }) => id) as [string, string];
    const stacks = new Stacks();
    const [x, y] = [insertLine(main), SASH_SEATS['111']!.bead!];
    stacks.add(SASH, 1, [
      place('TZL', main, 0, y, { isBase: 1 }),
      place('YX', bead, x, y),
      place(FILLS[GLASS]!.number, FILLS[GLASS]!.id, x + BEADS[bead]!.gap, y + BEADS[bead]!.fill),
    ]);
    const [record] = stacks.records(sys_id);
    const key = record!.mid_arr.join();
    if (found.has(key)) continue;
    found.set(key, { ...record!, id: `5${sys_id}9${String(found.size + 1).padStart(2, '0')}` });
  }
  return [...found.values()];
}

/** One for each corner post; clients know it by the post's id. */
export function deriveCornerMaterials(corners: readonly Corner[]): EdgeMaterial[] {
  return corners.map((corner) => {
    const stacks = new Stacks();
    stacks.add(
      CORNER,
      1,
      corner.parts.map((part) => standing(part, part.default_profile_id)),
    );
    const [record] = stacks.records(corner.sys_id);
    return { ...record!, id: `6${corner.id}`, turn_id: corner.id };
  });
}

/** Every way to choose one profile for each part. */
function choices(parts: readonly Component[]): string[][] {
  return parts.reduce<string[][]>(
    (lists, part) => lists.flatMap((list) => profilesOf(part).map((id) => [...list, id])),
    [[]],
  );
}

function edgeOf(part: Component): number {
  return Number(part.position_code.split('_')[1]);
}

function betweenPanels(leaf: Leaf, fan: Fan, edge: number): boolean {
  return (edge === 0 && fan.leaf_order > 1) || (edge === 2 && fan.leaf_order < leaf.partitionNum);
}

function profile(id: string): { readonly width: number; readonly insert: number } {
  const [, , , , width, , insert] = PROFILES.find(([known]) => known === id)!;
  return { width, insert: insert ?? width };
}

function insertLine(id: string): number {
  return profile(id).insert;
}

function place(partNo: string, id: string, x: number, y: number, more: object = {}): Placement {
  const children = membersOf(id);
  const color = OUTDOORS.includes(id) ? 'B' : 'A';
  return { id, partNo, x, y, xs: 1, ys: 1, ro: 0, color, ...more, ...(children && { children }) };
}

/** A bar of the frame, a mullion or a post: the main one at the edge itself, accessories at their own place. */
function standing(part: Component, id: string): Placement {
  const seat = ACCESSORY_SEATS[id];
  return seat ? place(part.mpart_id, id, seat.x, seat.depth) : place(part.mpart_id, id, 0, 0, { isBase: 1 });
}

/** Sash bar, bead and fill on one edge, seen from the bar behind them (`main`) or from the line between two panels. */
function sashStack(fan: Fan, parts: readonly Component[], profiles: readonly string[], main?: string): Placement[] {
  const stack: Placement[] = [];
  const fill = FILLS[fan.leaf_type]!;
  // Where the next member starts: at a frame bar's insert line, then at the sash bar's, then behind the bead.
  let x = main === undefined ? 0 : insertLine(main);
  let fillAt: readonly [x: number, y: number] | undefined;
  let beadDepth: number | undefined;

  const order = (part: Component): number => (part.mpart_id === 'SZL' ? 0 : 1);
  const members = parts.map((part, i) => ({ part, id: profiles[i]! })).sort((a, b) => order(a.part) - order(b.part));
  for (const { part, id } of members) {
    if (part.mpart_id === 'SZL') {
      const seat = SASH_SEATS[id];
      const offset = main === undefined ? seat?.between : seat?.behind;
      if (!seat || offset === undefined) throw new Error(`${fan.id} ${part.position_code}: no seat for profile ${id}`);
      const y = seat.depth + (seat.perTrack ?? 0) * (fan.tracks_order - 1);
      stack.push(place('SZL', id, x + offset, y, { isMain: 1 }));
      if (seat.fill !== undefined) fillAt = [x + offset + profile(id).width - GROOVE, y + seat.fill];
      x += offset + insertLine(id);
      beadDepth = seat.bead;
    } else {
      const bead = BEADS[id];
      if (!bead) throw new Error(`${fan.id} ${part.position_code}: no seat for profile ${id}`);
      const y = beadDepth ?? bead.depth;
      stack.push(place(part.mpart_id, id, x, y));
      fillAt = [x + bead.gap, y + bead.fill];
    }
  }
  if (!fillAt) throw new Error(`${fan.id}: nothing holds the fill`);
  return [...stack, place(fill.number, fill.id, ...fillAt)];
}

/** Collects the combinations of a series. One set of profiles has one arrangement, or a client couldn't choose. */
class Stacks {
  private readonly found = new Map<string, { type: number; track: number; ids: string[]; members: Placement[] }>();

  add(type: number, track: number, members: Placement[]): void {
    const ids = members.map(({ id }) => id).sort();
    const key = [type, track, ...ids].join();
    const known = this.found.get(key);
    if (!known) this.found.set(key, { type, track, ids, members });
    else if (arrangement(known.members) !== arrangement(members))
      throw new Error(`${NAMES[type]} ${ids.join('+')}, track ${track}: two arrangements of the same profiles`);
  }

  records(seriesId: string): EdgeMaterial[] {
    const order = [FRAME, TRANSFER, SASH, CORNER];
    return [...this.found.values()]
      .sort(
        (a, b) =>
          order.indexOf(a.type) - order.indexOf(b.type) || a.track - b.track || (a.ids.join() < b.ids.join() ? -1 : 1),
      )
      .map(({ type, track, ids, members }, index) => ({
        id: `5${seriesId}${String(index + 1).padStart(3, '0')}`,
        sys_id: seriesId,
        swname: `${NAMES[type]} ${ids.map((id) => FILL_NAMES.get(id) ?? id).join('+')}`,
        sapwoodtype: type,
        mid_arr: ids,
        json_data: { tracks_order: track, position: '0', tracksInfo: members },
      }));
  }
}

const FILL_NAMES = new Map(Object.values(FILLS).map(({ id, name }) => [id, name]));

function arrangement(members: readonly Placement[]): string {
  return members
    .map(({ id, partNo, x, y }) => [id, partNo, x, y].join())
    .sort()
    .join(';');
}
