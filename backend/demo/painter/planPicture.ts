import { AreaCode } from '../../../src/static/edit/codes/AreaCode';
import { COLOURS, MESHES } from '../definitions/materials';
import { arcOver, boundsOf, inset } from './outlines';
import type { Point } from './Painter';
import { type Pane, type WindowDrawing, windowPicture, windowVector } from './windowPicture';

/** What the picture needs of a plan file. One entry stands where others have a list. */
export interface PlanFile {
  readonly vertexes: readonly { readonly id: string; readonly x: number; readonly z: number }[];
  readonly edges: readonly EdgeEntry[];
  readonly areas: AreaEntry | readonly AreaEntry[];
  readonly parts: readonly PartEntry[];
  /** Ids of the frames and posts that the plan is about, joined by ","; without them all. */
  readonly hosts?: string;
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
  /** Of a piece of a divided one. */
  readonly parentID?: string;
  readonly edge: readonly string[];
}

interface PartEntry {
  readonly code: string;
  readonly areaID?: string;
  /** Of a sash: 0 fixed, 1 glazed, 3 screen, 5 mesh. */
  readonly type?: number | string;
  readonly openMode?: number;
  readonly id?: string;
  readonly parentID?: string;
  /** Its number, such as "H1". */
  readonly bale?: string;
  /** Of a sash whose fill is divided by rails: the pieces from its foot up, as shares of its height. */
  readonly fillRails?: readonly { readonly percentHeight: number }[];
  /** Of a glass that somebody else brings. */
  readonly cancle?: boolean;
  /** Of a mesh: an id of the catalog. */
  readonly profileID?: string;
  /** The indoor colour. */
  readonly colors?: { readonly aID?: string };
  /** Of a corner post: its line, and what stands on both sides. */
  readonly edgeID?: string;
  readonly rigupLeftID?: string;
  readonly rigupRightID?: string;
}

const LOOKS = new Map<string | undefined, string>(COLOURS.map(({ id, look }) => [id, look[0]]));
const [SCREEN, MESH] = [3, 5];
/** Meshes of bars; all others are woven. */
const BARS = MESHES.filter(({ thickness }) => thickness >= 50).map(({ id }): string => id);

/** Width of a bar as a share of the whole drawing: at their true size they couldn't be seen. */
const BAR = 0.036;

/** Whether a plan is about a part: a line of an order may have just some of its frames and posts. */
export const isShown = ({ hosts }: Pick<PlanFile, 'hosts'>, id: unknown): boolean =>
  !hosts || hosts.split(',').includes(String(id));

/** What a plan's picture shows of its drawing. */
function windowOf({ areas, edges, hosts, parts, vertexes }: PlanFile): WindowDrawing {
  const places = new Map(vertexes.map(({ id, x, z }) => [id, [x, z] as Point]));
  const sides = new Map(edges.map((edge) => [edge.id, edge]));
  const pointsOf = (id: string): Point[] => {
    const { arcHeight = 0, p1ID, p2ID } = sides.get(id)!;
    return arcOver(places.get(p1ID)!, places.get(p2ID)!, arcHeight);
  };
  /** Each side without its end, which is the start of the next. */
  const outlineOf = ({ edge }: AreaEntry): Point[] => edge.flatMap((id) => pointsOf(id).slice(0, -1));

  const all = [areas].flat();
  const known = new Map(all.map((area) => [area.id, area]));
  const framed = parts.filter(({ areaID, code }) => code === 'frame' && known.has(areaID!));
  const frames = new Map(framed.map((part) => [part.id, outlineOf(known.get(part.areaID!)!)]));
  const posts = parts.flatMap((part) => {
    const edge = part.code === 'corner' && sides.get(part.edgeID!);
    const beside = [part.rigupLeftID, part.rigupRightID].flatMap((id) => frames.get(id!) ?? []);
    if (!edge || !beside.length || !isShown({ hosts }, part.id)) return [];
    const [a, b] = [places.get(edge.p1ID)!, places.get(edge.p2ID)!];
    const across = a[0] === b[0] ? 0 : 1;
    const half = Math.min(...beside.map((point) => Math.abs(point[across] - a[across])));
    const shift = (point: Point, by: number): Point => (across ? [point[0], point[1] + by] : [point[0] + by, point[1]]);
    return [{ part, outline: [shift(a, -half), shift(b, -half), shift(b, half), shift(a, half)] }];
  });
  const shown = framed.filter(({ id }) => isShown({ hosts }, id));
  const outlines = shown.map(({ id }) => frames.get(id)!);

  const { left, top, right, bottom } = boundsOf([...outlines, ...posts.map(({ outline }) => outline)].flat());
  const bar = Math.max(right - left, bottom - top) * BAR;
  // A mullion lies with half of it on each side of its line, a frame's bar all inside.
  const rims = outlines.flatMap((outline) =>
    outline.map((point, i) => [point, outline[(i + 1) % outline.length]!] as const),
  );
  const widthAt = ([x1, y1]: Point, [x2, y2]: Point): number => {
    const middle: Point = [(x1 + x2) / 2, (y1 + y2) / 2];
    return rims.some(([from, to]) => isOn(middle, from, to)) ? bar : bar / 2;
  };

  const byID = new Map(parts.map((part) => [part.id, part]));
  const hostOf = (part: PartEntry): PartEntry => {
    const parent = part.parentID && byID.get(part.parentID);
    return parent ? hostOf(parent) : part;
  };
  const sashes = parts.filter((part) => part.code === 'fan' && isShown({ hosts }, hostOf(part).id));
  const divided = new Set(all.map(({ code, parentID }) => code === AreaCode.SUB && parentID));
  const filled = new Set(parts.map(({ areaID, code }) => code !== 'frame' && areaID));
  const openings = new Set(shown.map(({ areaID }) => areaID));
  const isOwn = ({ id, parentID }: AreaEntry): boolean => (parentID ? isOwn(known.get(parentID)!) : openings.has(id));
  const empty = all.filter(
    (area) => area.code !== AreaCode.STICK_FAN && !divided.has(area.id) && !filled.has(area.id) && isOwn(area),
  );
  const fillOf = (sash: PartEntry): PartEntry | undefined =>
    parts.find(({ code, parentID }) => parentID === sash.id && ['glass', 'gauze', 'yarn'].includes(code));
  const isPane = ({ type }: PartEntry): boolean => ![SCREEN, MESH].includes(Number(type));
  const coverOf = (sash: PartEntry): Pane['cover'] => {
    const kind = Number(sash.type);
    if (kind === SCREEN) return fillOf(sash)?.cancle ? undefined : 'screen';
    return kind === MESH ? (BARS.includes(fillOf(sash)?.profileID ?? '') ? 'bars' : 'mesh') : undefined;
  };
  const panes = sashes.filter(isPane).map((sash): Pane => {
    const { areaID, bale, fillRails = [], openMode = 0 } = sash;
    const covers = sashes.filter((other) => other.areaID === areaID && !isPane(other));
    const cover = covers.map(coverOf).find(Boolean);
    let share = 0;
    const rails = fillRails.slice(0, -1).map(({ percentHeight }) => (share += percentHeight));
    return {
      outline: inset(outlineOf(known.get(areaID!)!), widthAt),
      mode: openMode,
      rails,
      ...(bale && { name: bale }),
      ...(cover && { cover }),
      ...(covers.some((other) => !coverOf(other)) && { isUnscreened: true }),
      ...(fillOf(sash)?.cancle && { isEmpty: true }),
    };
  });
  return {
    frames: [...posts.map(({ outline }) => outline), ...outlines],
    colours: [...posts.map(({ part }) => part), ...shown].map(({ colors }) => LOOKS.get(colors?.aID)),
    // Of several frames, texts beside the picture speak by their numbers.
    names: shown.length > 1 ? [...posts.map(() => undefined), ...shown.map(({ bale }) => bale)] : [],
    panes: [...panes, ...empty.map((area): Pane => ({ outline: inset(outlineOf(area), widthAt), isEmpty: true }))],
  };
}

/** The drawing of a plan as a small picture, as lists of plans show it. */
export const planPicture = (drawing: PlanFile, size: number): Uint8Array => windowPicture(windowOf(drawing), size);

/** With more sashes nothing could be seen, and drawing would take too long. */
const MOST_SASHES = 500;

/** None without a frame, with very many sashes, and for a drawing from elsewhere that lacks what a picture needs. */
function drawn<T>(drawing: PlanFile, draw: (window: WindowDrawing) => T): T | null {
  const count = (kind: string): number => drawing.parts.filter(({ code }) => code === kind).length;
  try {
    return count('frame') && count('fan') <= MOST_SASHES ? draw(windowOf(drawing)) : null;
  } catch {
    return null;
  }
}

export const drawPlan = (drawing: PlanFile, size: number): Uint8Array | null =>
  drawn(drawing, (window) => windowPicture(window, size));

/** Whether there is anything to draw. Much faster than drawing it. */
export const isDrawable = (drawing: PlanFile): boolean => drawn(drawing, () => true) ?? false;

/** For paper, see `windowVector`. @param isNumbered with the numbers by which a sheet names the panes */
export const drawPlanForPrint = (drawing: PlanFile, size: number, isNumbered: boolean): string | null =>
  drawn(drawing, (window) => {
    const panes = window.panes.map((pane) => ({ ...pane, name: isNumbered ? pane.name : undefined }));
    return windowVector({ ...window, panes }, size);
  });

export const panesOf = (drawing: PlanFile): readonly Pane[] => drawn(drawing, ({ panes }) => panes) ?? [];

/** Whether a point lies on the way between two others, within a mm. */
function isOn([x, y]: Point, [x1, y1]: Point, [x2, y2]: Point): boolean {
  const way = Math.hypot(x2 - x1, y2 - y1);
  return Math.hypot(x - x1, y - y1) + Math.hypot(x - x2, y - y2) - way < 1;
}
