import type { Call } from '../../calls/Endpoint';
import { drawPlanForPrint, isShown, panesOf, type PlanFile } from '../../demo/painter/planPicture';
import type { Pane } from '../../demo/painter/windowPicture';
import type { StoredRecord } from '../../state/readers';
import { type Cut, readCuts, readHoles, readText, round } from './readCuts';
import { type Note, readNotes, type Written } from './readNotes';

export interface PriceLine {
  readonly label?: string;
  readonly bale?: string;
  readonly univalent?: number | null;
  readonly count?: number | null;
  /** Before the discount. */
  readonly price?: number;
  readonly amount?: number;
  readonly deleted?: boolean;
}

export interface OptionLine {
  readonly label?: string;
  readonly value?: unknown;
  /** What was asked, by the name that formulas have for it. */
  readonly variable?: string;
  readonly hostID?: string;
  readonly hostBale?: string;
}

/** A frame as the editor has summed it up, sizes in mm. */
export interface FrameInfo extends StoredRecord {
  readonly partID?: string;
  readonly bale?: string;
  readonly frameLabel?: string;
  /** With two colours, the indoor one, "-" and the outdoor one. */
  readonly colorLabel?: string;
  readonly multiColor?: boolean;
  readonly infosMetalAll?: readonly StoredRecord[];
  /** The glass between the rails of its sashes, by number from the foot. */
  readonly infosGlassRail?: readonly { readonly bale: string; readonly index: number; readonly label: string }[];
  /** How far it is bent along its width; most are flat. */
  readonly bow?: string;
}

/** A post at a corner, or between frames in one plane. */
export interface PostInfo extends FrameInfo {
  readonly label: string;
  /** In degrees. */
  readonly angle: number;
}

/** Hardware of a sash. */
export interface MetalInfo extends StoredRecord {
  /** Along its bar, from the lower or left end, in mm; packs have none. */
  readonly place?: number;
}

/** One window of a printed sheet, with what is known of its plan. */
export interface SheetWindow {
  readonly name: string;
  /** @param isNumbered with the numbers of its panes, where something names them */
  picture(isNumbered: boolean): string;
  /** The same with sizes, heights and texts, as the editor has drawn it. A part of a plan may have none. */
  readonly sketch?: string;
  readonly notes: readonly Note[];
  /** Its openings, but for screens and meshes before them. */
  readonly panes: readonly Pane[];
  /** Its product is drawn as it looks from outdoors. */
  readonly isOutdoorView: boolean;
  readonly plan: StoredRecord;
  readonly frames: readonly FrameInfo[];
  readonly posts: readonly PostInfo[];
  readonly metals: readonly MetalInfo[];
  /** In its panes. */
  readonly holes: readonly string[];
  readonly prices: readonly PriceLine[];
  /** How the shop has rounded the amounts: 1 to whole yuan, 2 by cutting off the rest. */
  readonly amountRule: number;
  readonly options: readonly OptionLine[];
  readonly cuts: readonly Cut[];
  /** Length and height of the opening, when the window is only a part of what stands in it. */
  readonly opening: readonly [length: number, height: number] | null;
  /** Of a corner post that is a line by itself, the widths of its sides: its area is that of both. */
  readonly faces: readonly number[];
  /** The present size of its drawing, where that isn't what was ordered. */
  readonly redrawn: readonly [length: number, height: number] | null;
  /** How often it is wanted, and the price of one. */
  readonly count: number;
  readonly price: number;
  readonly remark: string;
}

/** Of the longer side, twice as it is shown on the screen. */
const PICTURE = 400;

/** Of an order, as clients read it. */
export type Line = Readonly<Record<string, any>>;

interface Opening {
  readonly holeWidth?: number;
  readonly holeHeight?: number;
}

interface Drawing extends PlanFile, Written, Opening {
  readonly cuts?: Readonly<Record<string, string>>;
  readonly info?: { readonly frames?: readonly FrameInfo[]; readonly corners?: readonly FrameInfo[] };
  readonly parts: readonly (PlanFile['parts'][number] & {
    readonly layout?: { readonly offsetFanBottom?: number; readonly length?: number; readonly height?: number };
    /** Of a frame that is bent along its width, as text. */
    readonly arcInfo?: string;
    /** Of the main frame. */
    readonly bordure?: Opening | null;
    /** Of a corner post, both sides. */
    readonly width?: number;
    readonly length?: number;
    readonly label?: string;
    readonly angle?: number;
  })[];
}

function bowOf({ parts }: Drawing, frame: unknown): string {
  const stored = [parts].flat().find(({ id }) => id === frame)?.arcInfo;
  const bow = readText<{ readonly chordHeight: number; readonly chordLength: number }>(stored);
  return bow ? `弧高 ${round(bow.chordHeight)}，弦长 ${round(bow.chordLength)} mm` : '';
}

/** The summary has them in the order of the drawing, and may leave out those that the plan isn't about. */
function postsOf({ hosts, info, parts }: Drawing): PostInfo[] {
  const all = [parts].flat().filter(({ code }) => code === 'corner');
  const shown = all.filter(({ id }) => isShown({ hosts }, id));
  const summary = info?.corners ?? [];
  const listed = summary.length === all.length ? all : shown;
  return shown.map((post) => {
    const { angle = 180, bale, label = '' } = post;
    return { ...summary[listed.indexOf(post)], angle, bale, label };
  });
}

function placeMetals(frames: readonly FrameInfo[], { parts }: Drawing): MetalInfo[] {
  const layouts = new Map([parts].flat().map(({ id, layout }) => [id, layout]));
  const metals = frames.flatMap(({ infosMetalAll = [] }) => infosMetalAll);
  return metals.map((metal) => ({ ...metal, place: layouts.get(String(metal.partID))?.offsetFanBottom }));
}

/** Size of the whole opening, for a window that is only a part of it; the casing goes around all of it. */
function openingOf(drawing: Drawing): SheetWindow['opening'] {
  const { hosts, parts } = drawing;
  const frames = [parts].flat().filter(({ code }) => code === 'frame');
  const isPart = frames.some(({ id }) => !isShown({ hosts }, id));
  const { holeHeight, holeWidth } = frames.find(({ bordure }) => bordure)?.bordure ?? drawing;
  return isPart && holeWidth && holeHeight ? [holeWidth, holeHeight] : null;
}

function facesOf({ hosts, parts }: Drawing): number[] {
  const posts = [parts].flat().filter(({ code, id }) => code === 'corner' && isShown({ hosts }, id));
  return posts.flatMap(({ length = 0, width = 0 }) => [width, length]).filter(Boolean);
}

/** @param line of an order; a plan by itself has none */
export function readWindow({ backend, member }: Call, id: string, line?: Line): SheetWindow {
  const { catalog, plans } = backend;
  const profileOf = (profile: string): string | undefined => {
    const section = catalog.tables.sections.find((each) => each.id === profile);
    return section && `${section.codenum} ${section.name}`;
  };
  const row = plans.rows.find(member, id);
  const plan = JSON.parse(row.record) as Record<string, any>;
  const drawing = JSON.parse(plans.rows.drawing(row.id)) as Drawing;
  const frames = (drawing.info?.frames ?? []).filter(({ partID }) => isShown(drawing, partID));
  const options = (plans.files.sheet(row.id, 'order_file') ?? []) as OptionLine[];
  const sheet = plans.files.sheet(row.id, 'pricejson_file') as { items?: PriceLine[]; amountRule?: number } | undefined;
  const prices = (sheet?.items ?? []).filter(({ deleted }) => !deleted);
  const price = Number(line?.goods_amount ?? plan.price) || 0;
  const product = catalog.tables.products.find((each) => each.id === plan.pro_id);
  return {
    name: String(line?.goods_name || plan.planname),
    picture: (isNumbered) => draw(drawing, isNumbered) ?? `${plans.files.addressesOf(row.id).plan_img}?large`,
    sketch: plans.files.sketchOf(row.id),
    notes: readNotes(drawing),
    panes: panesOf(drawing),
    isOutdoorView: product?.angle === 2,
    plan: line ? { ...plan, ...orderedOf(line) } : plan,
    frames: frames.map((frame) => ({ ...frame, bow: bowOf(drawing, frame.partID) })),
    posts: postsOf(drawing),
    metals: placeMetals(frames, drawing),
    holes: readHoles(drawing),
    prices: addUpTo(price, prices) ? prices : [],
    amountRule: sheet?.amountRule ?? 0,
    options: options.filter(({ hostID }) => isShown(drawing, hostID)),
    cuts: readCuts(drawing, profileOf),
    opening: openingOf(drawing),
    faces: frames.length > 0 ? [] : facesOf(drawing),
    redrawn: line && isRedrawn(plan, line) ? [plan.plan_l, plan.plan_h] : null,
    count: Number(line?.goods_num ?? plan.plan_num) || 1,
    price,
    remark: String(line?.remark ?? ''),
  };
}

/** Whether the plan has another size than its line, which is stored by a call of its own that may have failed. */
const isRedrawn = ({ plan_h, plan_l }: StoredRecord, { goods_h, goods_l }: Line): boolean =>
  Number(plan_l) !== Number(goods_l) || Number(plan_h) !== Number(goods_h);

/** Whether the lines explain the price. Those of a plan that was changed since it was ordered don't. */
const addUpTo = (price: number, lines: readonly PriceLine[]): boolean =>
  Math.abs(lines.reduce((sum, { amount = 0 }) => sum + amount, 0) - price) < 0.005;

/** The figures as they were ordered, though the plan may have changed, with the names that the store has given them. */
const orderedOf = (line: Line): StoredRecord => ({
  plan_l: line.goods_l,
  plan_h: line.goods_h,
  plan_w: line.goods_w,
  plan_acreage: line.goods_acreage,
  sys_name: line.user_sys || line.sys_name,
  pro_name: line.user_planname || line.pro_name,
  color_name: line.user_color || line.color_name,
  color_made: line.color_name,
  install: line.extends.install,
});

/** The picture of a drawing. One from elsewhere may lack what that needs: then the plan's own thumbnail serves. */
function draw(drawing: PlanFile, isNumbered: boolean): string | undefined {
  const picture = drawPlanForPrint(drawing, PICTURE, isNumbered);
  return picture ? `data:image/svg+xml;base64,${Buffer.from(picture).toString('base64')}` : undefined;
}
