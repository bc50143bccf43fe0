import { isShown } from '../../demo/painter/planPicture';

interface Part {
  readonly id?: string;
  readonly parentID?: string;
  readonly label?: string;
  readonly bale?: string;
  readonly position?: string;
  readonly profileID?: string;
  /** Of a sash whose panes stand between rails. */
  readonly railID?: string;
  readonly fillRails?: readonly object[];
  /** Of a glass: a list of holes, with single quotes. */
  readonly holeInfo?: string;
  readonly layout?: { readonly length?: number; readonly height?: number };
}

/** Lengths in mm. The place of its centre is told from the edges of the glass that its position names. */
interface Hole {
  /** 0 round, 1 rectangular. */
  readonly type: number;
  readonly r: number;
  readonly width: number;
  readonly height: number;
  readonly offRealH: number;
  readonly offRealV: number;
  readonly position: string;
}

interface CutDrawing {
  readonly hosts?: string;
  /** A single one may stand by itself. */
  readonly parts: readonly Part[] | Part;
  /** In mm, by what they belong to: "H1 扇主料 S_0" is "1006 45/-45\\", "G1 5+12A+5" is "830×980 异形" or "830×980". */
  readonly cuts?: Readonly<Record<string, string>> | null;
}

/** Equal pieces of one part of a window. */
export interface Cut {
  /** Number of the frame, mullion, post or sash that they belong to. */
  readonly bale: string;
  readonly name: string;
  /** A length, or a width and a height. */
  readonly size: string;
  /** How the ends of a bar are cut, and how high it is bent; whether a pane is no rectangle, and its holes. */
  readonly note: string;
  readonly count: number;
  /** Sawn from a profile. All others are panes and seals. */
  readonly isBar: boolean;
}

/** How both ends of a bar are sawn. Those of a casing, and rails in a sash, have no place in the frame. */
const CUT = /\d\D?-\d/;
/** Two numbers are written as "1416、990". */
const SEPARATOR = '、';
/** Of a pane that is more than a rectangle. */
const IRREGULAR = '异形';

/** Of records that the plan keeps as text. None where it can't be read, which the editor has told. */
export function readText<T>(text = ''): T | null {
  try {
    return JSON.parse(text) as T;
  } catch {
    return null;
  }
}

const holesOf = ({ holeInfo }: Part): readonly Hole[] => readText<Hole[]>(holeInfo?.replaceAll("'", '"')) ?? [];

const shapeOf = ({ height, r, type, width }: Hole): string => (type ? `方孔 ${width}×${height}` : `圆孔 R${r}`);

function tellHole(hole: Hole): string {
  const { offRealH, offRealV, position } = hole;
  const [side, edge] = [position.includes('右') ? '右' : '左', position.includes('下') ? '下' : '上'];
  return `${shapeOf(hole)} 中心距${side} ${round(offRealH)} 距${edge} ${round(offRealV)}`;
}

/** The parts of a drawing, and what they belong to. */
class PartTree {
  readonly all: readonly Part[];
  private readonly byID: ReadonlyMap<string | undefined, Part>;

  constructor({ parts }: CutDrawing) {
    this.all = [parts].flat();
    this.byID = new Map(this.all.map((part) => [part.id, part]));
  }

  above({ parentID }: Part): Part | undefined {
    return parentID ? this.byID.get(parentID) : undefined;
  }

  /** The frame or post that it is in. */
  hostOf(part: Part): Part {
    const parent = this.above(part);
    return parent ? this.hostOf(parent) : part;
  }

  /** Its number, or that of the nearest part around it that has one. */
  baleOf(part: Part): string {
    const parent = this.above(part);
    return part.bale || (parent ? this.baleOf(parent) : '');
  }
}

/** The holes of the glass, in a customer's words. */
export function readHoles(drawing: CutDrawing): string[] {
  const tree = new PartTree(drawing);
  return tree.all.flatMap((part) => (isShown(drawing, tree.hostOf(part).id) ? holesOf(part).map(shapeOf) : []));
}

/** As exact as the bars are sawn: a third of a window has no end. */
export const round = (length: number): number => Math.round(length * 10) / 10;

/** Ids of the profiles that bars are sawn from, by number, name and place. */
function profilesIn(tree: PartTree): ReadonlyMap<string, string> {
  const profiles = new Map<string, string>();
  for (const part of tree.all) {
    // The only bar of a post has a place that the list counts in another way.
    for (const place of [part.position, '']) {
      const key = [tree.baleOf(part), part.label, place].join(' ');
      if (part.profileID && !profiles.has(key)) profiles.set(key, part.profileID);
    }
  }
  return profiles;
}

/** The holes of panes that have some. Those of a divided sash share its number; those between rails are drawn as one. */
function drilledIn(tree: PartTree): ReadonlyMap<string, string[]> {
  const holes = new Map<string, string[]>();
  for (const part of tree.all) {
    const drilled = holesOf(part).map(tellHole).join(' ');
    if (!drilled) continue;
    const bale = tree.baleOf(part);
    const { height = 0, length = 0 } = part.layout ?? {};
    const pane = tree.above(part)?.railID ? bale : `${bale} ${round(length)}×${round(height)}`;
    holes.set(pane, [...(holes.get(pane) ?? []), drilled]);
  }
  return holes;
}

/**
 * The sizes that a plan was saved with; none while it hasn't been checked.
 * @param profileOf what the shop calls a profile
 */
export function readCuts(drawing: CutDrawing, profileOf: (id: string) => string | undefined): Cut[] {
  const tree = new PartTree(drawing);
  const hosts = new Map(tree.all.map((part) => [tree.baleOf(part), tree.hostOf(part)]));
  const [profiles, holes] = [profilesIn(tree), drilledIn(tree)];
  const found = new Map<string, Cut>();
  for (const [key, sizes] of Object.entries(drawing.cuts ?? {})) {
    const [, bale = '', label = key, place = ''] = /^(\S+) (.+?)(?: ([A-Z]+_\d+))?$/.exec(key) ?? [];
    if (!isShown(drawing, hosts.get(bale)?.id)) continue;
    const isPlaced = place !== '';
    const profile = isPlaced && (profiles.get(`${bale} ${label} ${place}`) ?? profiles.get(`${bale} ${label} `));
    const name = (profile && profileOf(profile)) || label;
    for (const text of sizes.split(SEPARATOR)) {
      const [size = '', ...notes] = text.split(' ');
      const drill = (): string | undefined =>
        holes.has(bale) ? `整扇玻璃 ${holes.get(bale)!.join(' ')}` : holes.get(`${bale} ${size}`)?.shift();
      const note = [...notes, notes.includes(IRREGULAR) && drill()].filter(Boolean).join(' ');
      const id = [bale, name, size, note].join(' ');
      const count = (found.get(id)?.count ?? 0) + 1;
      found.set(id, { bale, name, size, note, isBar: isPlaced || CUT.test(note), count });
    }
  }
  const cuts = [...found.values()];
  // Of what belongs to one part, what is cut from one profile stands together.
  const byName = gather([...cuts, ...unsizedIn(drawing, tree, cuts)], ({ bale, name }) => `${bale} ${name}`);
  return gather(byName, ({ bale }) => bale);
}

/** Panes between rails, where the list has no sizes of them. */
function unsizedIn(drawing: CutDrawing, tree: PartTree, found: readonly Cut[]): Cut[] {
  const unsized = new Map<string, Cut>();
  for (const part of found.length > 0 ? tree.all : []) {
    const bale = tree.baleOf(part);
    const isSized = found.some((cut) => cut.bale === bale && cut.size.includes('×'));
    if (!part.railID || isSized || !isShown(drawing, tree.hostOf(part).id)) continue;
    const count = part.fillRails?.length ?? 1;
    unsized.set(part.railID + bale, { bale, name: '中横分格玻纱', size: '见算料', note: '', isBar: false, count });
  }
  return [...unsized.values()];
}

/** Those with the same key follow the first of them. */
function gather(cuts: readonly Cut[], keyOf: (cut: Cut) => string): Cut[] {
  const groups = new Map<string, Cut[]>();
  for (const cut of cuts) {
    const group = groups.get(keyOf(cut));
    if (group) group.push(cut);
    else groups.set(keyOf(cut), [cut]);
  }
  return [...groups.values()].flat();
}
