import { RailPlaceUtil } from '@edit/calculation/follow/RailPlaceUtil';
import { TextPlaceUtil } from '@edit/calculation/follow/TextPlaceUtil';
import { childrenOf, isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { showViews } from '@edit/controllers/canvas/showViews';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartData } from '@edit/document/parts/PartData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { PartTextCornerData } from '@edit/document/texts/PartTextCornerData';
import type { PartTextData } from '@edit/document/texts/PartTextData';
import type { PartTextFillRailData } from '@edit/document/texts/PartTextFillRailData';
import type { PartTextGlassData } from '@edit/document/texts/PartTextGlassData';
import type { PartTextLeafData } from '@edit/document/texts/PartTextLeafData';
import { assign } from '@edit/framework/records/assign';
import { createView } from '@edit/framework/registries/createView';
import type { CanvasLayer, TextLayers } from '@edit/framework/registries/SketchCanvas';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { PALE } from '@edit/views/canvas/PALE';

interface Text {
  id: string;
  x: number;
  y: number;
  view: object | null;
  visible?: boolean;
  fontSize?: number;
  /** What is meant by a press on it, if not the text. */
  subject?: object;
  // The part that it belongs to.
  readonly corner?: PartData | null;
  readonly glass?: PartData | null;
  readonly leaf?: PartData | null;
  readonly fan?: PartData | null;
}

/** What the canvas draws of a text; the user can move it within its bounds. */
interface TextView {
  data: object;
  x: number;
  y: number;
  alpha: number;
  h5bounds: Rectangle | null;
  fontSize?: number;
  draw?(text: string, color?: number, size?: number): void;
}

/** Stands on a glass or screen that the order leaves out. It is worked out from that: no plan keeps it. */
interface CancelMark extends Text {
  readonly glass: PartFillData;
  readonly subject: PartFillData;
}

type TextViewName = 'GlassLabelView' | 'PartCornerText' | 'PartGlassText' | 'PartLeafText' | 'PartText';

/** A post's label can be moved this far beyond its ends, in mm. */
const BEYOND = 10000;
const RED = 0xff0000;
const MARK_SIZE = 72;
/** A screen lies behind a glass that may be marked, too, in mm. */
const BELOW = 150;
/** The series doesn't name its glass. */
const UNNAMED = 1;

/**
 * Lets the layers of texts follow the plan's lists.
 * @param modules frames and corner posts that have changed: texts in others are as they were, unless they have moved
 */
export function showTexts(plan: ProjectData, layers: TextLayers, modules: readonly Module[] = plan.modules): void {
  const changed = modules.length < plan.modules.length ? new Set(modules) : null;
  const show = <T extends Text>(layer: CanvasLayer, texts: readonly T[], ...how: How<T>): void => {
    const isKept = ({ corner, fan, glass, leaf, view, visible = true, x, y }: T): boolean => {
      const drawn = view as TextView | null;
      if (!changed || !drawn || drawn.x !== x || drawn.y !== y || drawn.alpha !== alphaOf(visible)) return false;
      const host = (glass ?? leaf ?? fan ?? corner)?.host;
      return host != null && !changed.has(host);
    };
    for (const text of texts) if (!isKept(text)) showText(text, ...how);
    showViews(layer, texts);
  };
  const texts = plan.texts.toArray().filter(({ label }) => label);
  show(layers.text, texts, 'PartText', (_text: PartTextData) => null, label);
  const remarks = plan.leafTexts.toArray().filter((text) => text.label && text.leaf);
  show(layers.leafText, remarks, 'PartLeafText', ({ leaf }: PartTextLeafData) => leaf!.area?.bounds ?? null, label);
  const names = plan.glassTexts.toArray().filter(({ glass }) => glass);
  show(layers.glassText, names, 'PartGlassText', TextPlaceUtil.paneBounds, glassName);
  const marks = plan
    .partsOf(PartCode.GLASS, PartCode.YARN)
    .filter((part) => part.cancle && part.area && !childrenOf(part).length) // of a divided one, each pane is marked
    .map(markOf);
  show(layers.glassCancleText, marks, 'PartGlassText', TextPlaceUtil.glassBounds, markText, RED, MARK_SIZE);
  const posts = plan.cornerTexts.toArray().filter(({ corner }) => corner?.edge);
  show(layers.cornerTexts, posts, 'PartCornerText', postBand);
  const pieces = plan.fillRailTexts.toArray().filter(({ fillRail }) => fillRail);
  show(layers.fillRaillText, pieces, 'GlassLabelView', pieceBounds, pieceName);
}

type How<T extends Text> = [
  viewName: TextViewName,
  boundsOf: (text: T) => Rectangle | null,
  contentOf?: (text: T) => string,
  color?: number,
  size?: number,
];

function showText<T extends Text>(text: T, ...[viewName, boundsOf, contentOf, ...look]: How<T>): void {
  const view = (text.view ??= createView(viewName)) as TextView | null;
  if (!view) return;
  const { fontSize, subject = text, x, y, visible = true } = text;
  if (fontSize) view.fontSize = fontSize;
  assign(view, { data: subject, x, y, alpha: alphaOf(visible), h5bounds: boundsOf(text) });
  if (contentOf) view.draw?.(contentOf(text), ...look);
}

const alphaOf = (visible: boolean): number => (visible ? 1 : PALE);

const label = (text: { label: string }): string => text.label;

/** What the order leaves out has a mark in the place of its name. */
const glassName = ({ glass, label: name }: PartTextGlassData): string =>
  glass?.cancle || glass?.bom?.glassNameVisible === UNNAMED ? '' : name;

const known = new WeakMap<PartFillData, CancelMark>();

function markOf(glass: PartFillData): CancelMark {
  const mark = known.get(glass) ?? { id: glass.id, glass, subject: glass, view: null, x: 0, y: 0 };
  known.set(glass, mark);
  const { x, y } = RectangleUtil.getCenter(TextPlaceUtil.glassBounds(mark));
  return assign(mark, { x, y: isPart(glass, PartCode.YARN) ? y + BELOW : y });
}

const markText = ({ glass }: CancelMark): string => (isPart(glass, PartCode.GLASS) ? '玻璃取消' : '纱扇取消');

const pieceName = ({ fillRail }: PartTextFillRailData): string => GlassUtil.createGlassLabel(fillRail, true);

const pieceBounds = ({ fillRail }: PartTextFillRailData): Rectangle | null =>
  RailPlaceUtil.getShapeRectRailFill(fillRail!);

function postBand({ corner }: PartTextCornerData): Rectangle {
  const { edge, shape } = corner!;
  const { x, y } = edge!.p1!;
  const length = edge!.length + 2 * BEYOND;
  return shape === 'corner_v'
    ? new Rectangle(x, edge!.p2!.y - BEYOND, 0, length)
    : new Rectangle(x - BEYOND, y, length, 0);
}
