import { PocketType } from '../../../src/static/edit/codes/PocketType';
import { round } from './readCuts';
import type { FrameInfo, SheetWindow } from './readWindow';

// What sheets say of a window, in words.

/** Of a post between two frames in one plane. */
const STRAIGHT = 180;

export const number = (value: unknown): string =>
  typeof value === 'number' ? String(Math.round(value * 10_000) / 10_000) : '';

/** What the frames have under a key, each name once. */
export const namesOf = ({ frames }: SheetWindow, key: string): string => {
  const names = frames.flatMap((frame) => [frame[key] ?? []].flat()).flatMap((text) => String(text).split(','));
  return [...new Set(names)].filter(Boolean).join('、');
};

export const sizeOf = ({ faces, plan }: SheetWindow): string =>
  `${faces.join(' + ') || (plan.plan_l ?? 0)} × ${plan.plan_h ?? 0} mm，${number(plan.plan_acreage)} m²`;

/** Warns of a drawing that was changed since the order, as bars and panes are those of the drawing. */
export const warningOf = ({ redrawn }: SheetWindow): string =>
  redrawn ? `图纸已改为 ${redrawn.map(number).join(' × ')} mm，与订单不一致，请先核对` : '';

/** Sizes of single frames, which a customer can measure: around a corner the whole size is no straight line. */
export const frameSizes = ({ frames }: SheetWindow): string =>
  frames.length > 1
    ? `${frames.map(({ bale, height, length }) => `${bale} ${number(length)} × ${number(height)}`).join('，')} mm`
    : '';

/** The sizes between corners and mullions, and what an arch adds: its rise, or less where a mullion ends on it. */
export function segments(list: unknown, whole: unknown): string {
  const sizes = String(list ?? '')
    .split(',')
    .filter(Boolean)
    .map(Number);
  const rest = round(Number(whole) - sizes.reduce((sum, size) => sum + size, 0));
  return [sizes.map(round).join(' / '), rest >= 1 ? `弧形 ${rest}` : ''].filter(Boolean).join(' + ');
}

/** The texts of several parts, behind their numbers unless all have the same. */
function tellApart(all: readonly (readonly [bale: string | undefined, text: string])[]): string {
  const kinds = new Map<string, Set<string | undefined>>();
  for (const [bale, text] of all) kinds.set(text, (kinds.get(text) ?? new Set()).add(bale));
  const named = [...kinds].filter(([text]) => text);
  return named.map(([text, bales]) => (kinds.size > 1 ? `${[...bales].join('、')} ${text}` : text)).join('；');
}

/** A colour once if both sides have the same, else one for each side. */
function sidesOf({ colorLabel = '', multiColor }: FrameInfo): string {
  const [indoors, outdoors, ...more] = colorLabel.split('-');
  if (indoors === outdoors && !more.length) return indoors!;
  // A colour whose own name has a hyphen can't be told apart.
  return multiColor && outdoors && !more.length ? `室内 ${indoors}，室外 ${outdoors}` : colorLabel;
}

/** The catalog's names, of all frames and posts; the plan itself has only that of one. */
function catalogColours({ frames, plan, posts }: SheetWindow): string {
  const name = String(plan.color_made ?? plan.color_name ?? '');
  const isKnown = frames.some(({ colorLabel }) => colorLabel === name);
  const known: readonly FrameInfo[] = isKnown ? [...frames, ...posts] : [{ colorLabel: name }];
  return tellApart(known.map((part) => [part.bale, sidesOf(part)]));
}

/** As the shop calls them, where it has a name of its own. */
export function colourOf(window: SheetWindow): string {
  const { color_made: made, color_name: name } = window.plan;
  return made && made !== name ? String(name) : catalogColours(window);
}

/** Bars are taken from the store by the catalog's colour, whatever the shop calls it. */
export function colourToMake(window: SheetWindow): string {
  const [name, made] = [colourOf(window), catalogColours(window)];
  return made && made !== name ? `${name}（${made}）` : name;
}

/** Of the pieces between a sash's rails, by how many there are. */
const PLACES: Readonly<Record<number, string>> = { 2: '下上', 3: '下中上' };

/** The glass of each pane, where it is known and not the same. */
export function mixedGlass({ cuts, frames, panes }: SheetWindow): string {
  const pieces = frames.flatMap(({ infosGlassRail = [] }) => infosGlassRail);
  const piecesOf = (number: string): typeof pieces => pieces.filter(({ bale }) => bale === number);
  const whole = cuts.filter(
    ({ bale, size }) => size.includes('×') && !piecesOf(bale).length && panes.some(({ name }) => name === bale),
  );
  const glasses = [
    ...whole.map(({ bale, name }) => [bale, name] as const),
    ...pieces.map(({ bale, index, label }) => {
      const all = piecesOf(bale);
      const place = PLACES[all.length]?.[index - 1] ?? `下起第 ${index} 格`;
      return [all.every((other) => other.label === label) ? bale : `${bale} ${place}`, label] as const;
    }),
  ];
  return glasses.some(([, name]) => name !== glasses[0]![1]) ? tellApart(glasses) : '';
}

/** Whether the words for a customer name a single pane. */
export const namesPanes = (window: SheetWindow): boolean =>
  window.notes.some(({ pane }) => pane) || mixedGlass(window) !== '';

/** The glass in words. A single pane has only its thickness as a name. Panes without glass in the order are counted. */
export function glassOf(window: SheetWindow): string {
  const names = mixedGlass(window) || namesOf(window, 'labelsFanGlass').replaceAll(/(?<=^|、)\d+(?=、|$)/g, '$& mm');
  const missing = window.panes.filter(({ isEmpty }) => isEmpty).length;
  return [names, missing && `${missing} 处不含玻璃`].filter(Boolean).join('，');
}

/** The screens in words. Those that aren't ordered are counted apart. */
export function screensOf(window: SheetWindow): string {
  const missing = window.panes.filter(({ isUnscreened }) => isUnscreened).length;
  const isNone = missing > 0 && !window.panes.some(({ cover }) => cover === 'screen');
  return [!isNone && namesOf(window, 'labelsFanYarn'), missing && `${missing} 处不含纱网`].filter(Boolean).join('，');
}

/** Frames that are bent along their width, and the posts between frames that stand at an angle. */
export const bowsOf = ({ frames }: SheetWindow): string => tellApart(frames.map(({ bale, bow = '' }) => [bale, bow]));
export const anglesOf = ({ posts }: SheetWindow): string =>
  tellApart(
    posts.map(({ angle, bale, label }) => [
      bale,
      angle === STRAIGHT || label.includes(`${angle}°`) ? label : `${label} ${angle}°`,
    ]),
  );

/** The answers to what was asked for the order, beside the casing. */
export function answersOf({ options }: SheetWindow): readonly (readonly [question: string, answer: string])[] {
  const others = options.filter(({ variable = '' }) => !CASING.includes(variable));
  return [...new Set(others.map(({ label = '' }) => label))].map((question) => {
    const answers = others.filter(({ label = '' }) => label === question);
    return [question, tellApart(answers.map(({ hostBale, value }) => [hostBale, String(value || '')]))];
  });
}

/** By these names each frame is asked for the kind of its casing, for boards and cover plates. */
export const CASING = ['btlx', 'btcl', 'btkb'];
const { POCKET_DOUBLE_CENTER_NOPLATE, POCKET_INSIDE, POCKET_NONE, POCKET_OUTSIDE } = PocketType;
const WITHOUT_PLATES = [POCKET_INSIDE, POCKET_OUTSIDE, POCKET_DOUBLE_CENTER_NOPLATE];

/** The casing in words. It goes around the whole opening, also where the window is only a part of it. */
export function casingOf({ opening, options }: SheetWindow, { partID }: FrameInfo): string {
  const answerTo = (question: string): unknown =>
    options.find(({ hostID, variable }) => hostID === partID && variable === question)?.value;
  const [kind = POCKET_NONE, boards, plates] = CASING.map(answerTo) as (string | undefined)[];
  if (kind === POCKET_NONE) return kind;
  const around = opening ? `（洞口 ${opening.map(number).join('\u00A0×\u00A0')}）` : '';
  return [kind, boards, WITHOUT_PLATES.includes(kind) ? '' : plates].filter(Boolean).join('、') + around;
}

/** The casings of all frames; most windows have none. */
export const casingsOf = (window: SheetWindow): string =>
  tellApart(window.frames.map((frame) => [frame.bale, casingOf(window, frame).replace(POCKET_NONE, '')]));

/** The remark on the line, and the texts on the drawing. */
export const remarksOf = ({ notes, remark }: SheetWindow): string =>
  [...new Set([remark, ...notes.map(({ pane, text }) => (pane ? `${pane} ${text}` : text))])]
    .filter(Boolean)
    .join('\n');
