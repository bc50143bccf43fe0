import type { Write } from '@edit/framework/records/Journal';
import type { ProjectData } from './ProjectData';

/** What an edit has made out of date, each with all before it. */
export const EditReach = {
  /** Nothing that is stored. */
  NONE: 0,
  /** The stored plan. */
  FILE: 1,
  /** The check, but each window is made and paid as before. */
  COUNT: 2,
  /** Sizes, lists and prices. */
  LAYOUT: 3,
  /** All of these. */
  DESIGN: 4,
} as const;

const { COUNT, DESIGN, FILE, LAYOUT, NONE } = EditReach;

/**
 * How far a write to a record reaches, by its class or one that it extends, and where needed by key. Whatever isn't named
 * here may be made or paid, so it makes the plan's check stale.
 */
const REACHES: Readonly<Record<string, number | Readonly<Record<string, number>>>> = {
  // Only seen on the drawing.
  ArcInfoData: FILE,
  FrameAngleBaleData: FILE,
  PlanformRulerData: FILE,
  RulerData: FILE,
  TextData: FILE,
  WallData: FILE,
  WallRulerData: FILE,
  PartFrameData: { arcTextTop: FILE, leftWallID: FILE, topWallID: FILE, rightWallID: FILE, bottomWallID: FILE },
  PartLeafData: { plane_remark: FILE },
  PartData: { visible: LAYOUT },
  // Beside the plan: its line of the order, and the counters for the numbers of new parts, which a class keeps.
  OrderGoodsData: NONE,
  Function: NONE,
  // Names, notes and the like, beside what formulas ask of the plan itself, and its own marks.
  PlanEntryData: FILE,
  ProjectData: {
    count: COUNT,
    holeWidth: DESIGN,
    holeHeight: DESIGN,
    holeThickness: DESIGN,
    hostIDs: DESIGN,
    sillWidth: DESIGN,
    sillHeight: DESIGN,
    check_type: NONE,
    cuts: NONE,
    needSave: NONE,
    setMainCount: NONE,
    thumbData: NONE,
  },
};

/** Maps of the plan whose entries are only seen on the drawing. */
const DRAWN = [
  'walls',
  'texts',
  'cornerTexts',
  'leafTexts',
  'glassTexts',
  'fillRailTexts',
  'metalTexts',
  'planformLeafTexts',
  'anguleTexts',
  'glassCancleTexts',
  'fillRaillglassTexts',
  'planformRulers',
  'outerPlanformRulers',
] as const;

const known = new Map<unknown, (key: string) => number>();

/** Of a record's class. */
function reachesOf(record: object): (key: string) => number {
  const { constructor } = record;
  let find = known.get(constructor);
  if (find) return find;
  const rows: Readonly<Record<string, number>>[] = [];
  let rest: number = DESIGN;
  for (let type: unknown = constructor; typeof type === 'function'; type = Object.getPrototypeOf(type)) {
    const row = Object.hasOwn(REACHES, type.name) ? REACHES[type.name] : undefined;
    if (typeof row === 'object') rows.push(row);
    if (typeof row !== 'number') continue;
    rest = row;
    break;
  }
  find = (key) => rows.find((row) => Object.hasOwn(row, key))?.[key] ?? rest;
  known.set(constructor, find);
  return find;
}

/** How far an edit of the plan reaches. */
export function reachOf(plan: ProjectData, writes: readonly Write[]): number {
  const drawn = new Set<object>(DRAWN.map((name) => plan[name]));
  let reach: number = NONE;
  for (const { key, on } of writes) {
    reach = Math.max(reach, drawn.has(on) ? FILE : reachesOf(on)(key));
    if (reach === DESIGN) break;
  }
  return reach;
}
