import { arcOver, boundsOf, inset } from './outlines';
import type { Point } from './Painter';
import { type Pane, windowPicture } from './windowPicture';

/** What the picture needs of a plan file. One entry stands where others have a list. */
export interface PlanFile {
  readonly vertexes: readonly { readonly id: string; readonly x: number; readonly z: number }[];
  readonly edges: readonly EdgeEntry[];
  readonly areas: AreaEntry | readonly AreaEntry[];
  readonly parts: readonly PartEntry[];
}

interface EdgeEntry {
  readonly id: string;
  readonly p1ID: string;
  readonly p2ID: string;
  /** Over the chord, in mm; straight edges have none. */
  readonly arcHeight?: number;
}

interface AreaEntry {
  readonly id: string;
  readonly code: number;
  readonly edge: readonly string[];
}

interface PartEntry {
  readonly code: string;
  readonly areaID?: string;
  /** Of a sash: 0 fixed, 1 glazed, 3 screen, 5 mesh. */
  readonly type?: number | string;
  readonly openMode?: number;
}

const COVERS: Readonly<Record<string, Pane['cover']>> = { 3: 'screen', 5: 'bars' };

/** Width of a bar as a share of the whole drawing: at their true size they couldn't be seen. */
const BAR = 0.045;

/** The drawing of a plan as a small picture, as lists of plans show it. */
export function planPicture({ areas, edges, parts, vertexes }: PlanFile, size: number): Uint8Array {
  const places = new Map(vertexes.map(({ id, x, z }) => [id, [x, z] as Point]));
  const sides = new Map(edges.map((edge) => [edge.id, edge]));
  const pointsOf = (id: string): Point[] => {
    const { arcHeight = 0, p1ID, p2ID } = sides.get(id)!;
    return arcOver(places.get(p1ID)!, places.get(p2ID)!, arcHeight);
  };
  /** Each side without its end, which is the start of the next. */
  const outlineOf = ({ edge }: AreaEntry): Point[] => edge.flatMap((id) => pointsOf(id).slice(0, -1));

  const known = new Map([areas].flat().map((area) => [area.id, area]));
  const outer = [...known.values()].filter(({ code }) => code === 0).map(outlineOf);
  const { left, top, right, bottom } = boundsOf(outer.flat());
  // Half of a bar lies on each side of the line that it is drawn along.
  const half = (Math.max(right - left, bottom - top) * BAR) / 2;

  const sashes = parts.filter(({ code }) => code === 'fan');
  const panes = sashes
    .filter(({ type }) => !(type! in COVERS))
    .map(({ areaID, openMode = 0 }): Pane => {
      const cover = sashes
        .filter((sash) => sash.areaID === areaID)
        .map(({ type }) => COVERS[type!])
        .find(Boolean);
      return { outline: inset(outlineOf(known.get(areaID!)!), half), mode: openMode, ...(cover && { cover }) };
    });
  return windowPicture({ frames: outer.map((outline) => inset(outline, -half)), panes }, size);
}
