import { TextPlaceUtil } from '@edit/calculation/follow/TextPlaceUtil';
import { RailUtil } from '@edit/calculation/parts/RailUtil';
import { showViews } from '@edit/controllers/canvas/showViews';
import type { PartTextCornerData } from '@edit/document/parts/PartTextCornerData';
import type { PartTextData } from '@edit/document/parts/PartTextData';
import type { PartTextFillRailData } from '@edit/document/parts/PartTextFillRailData';
import type { PartTextGlassData } from '@edit/document/parts/PartTextGlassData';
import type { PartTextLeafData } from '@edit/document/parts/PartTextLeafData';
import { GlassUtil } from '@edit/calculation/parts/GlassUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { createView } from '@edit/framework/registries/createView';
import type { CanvasLayer, TextLayers } from '@edit/framework/registries/SketchCanvas';
import { Rectangle } from '@edit/geometry/plane/Rectangle';

interface Text {
  id: string;
  x: number;
  y: number;
  view: object | null;
  visible?: boolean;
  fontSize?: number;
}

/** What the canvas draws of a text; the user can move it within its bounds. */
interface TextView {
  data: Text;
  x: number;
  y: number;
  alpha: number;
  h5bounds: Rectangle | null;
  fontSize?: number;
  draw?(text: string): void;
}

type TextViewName = 'GlassLabelView' | 'PartCornerText' | 'PartGlassText' | 'PartLeafText' | 'PartText';

/** Hidden texts can still be found and shown again. */
const HIDDEN = 0.2;
/** A post's label can be moved this far beyond its ends, in mm. */
const BEYOND = 10000;
/** The series doesn't name its glass. */
const UNNAMED = 1;

/** Lets the layers of texts follow the plan's lists. */
export function showTexts(plan: ProjectData, layers: TextLayers): void {
  const texts = plan.texts.toArray().filter(({ label }) => label);
  show(layers.text, texts, 'PartText', (_text: PartTextData) => null, label);
  const remarks = plan.leafTexts.toArray().filter((text) => text.label && text.leaf);
  show(layers.leafText, remarks, 'PartLeafText', ({ leaf }: PartTextLeafData) => leaf!.area?.bounds ?? null, label);
  const names = plan.glassTexts.toArray().filter(({ glass }) => glass);
  show(layers.glassText, names, 'PartGlassText', TextPlaceUtil.glassBounds, glassName);
  const posts = plan.cornerTexts.toArray().filter(({ corner }) => corner?.edge);
  show(layers.cornerTexts, posts, 'PartCornerText', postBand);
  const pieces = plan.fillRailTexts.toArray().filter(({ fillRail }) => fillRail);
  show(layers.fillRaillText, pieces, 'GlassLabelView', pieceBounds, pieceName);
}

function show<T extends Text>(
  layer: CanvasLayer,
  texts: readonly T[],
  viewName: TextViewName,
  boundsOf: (text: T) => Rectangle | null,
  contentOf?: (text: T) => string,
): void {
  for (const text of texts) {
    const view = (text.view ??= createView(viewName)) as TextView | null;
    if (!view) return;
    const { fontSize, x, y, visible = true } = text;
    if (fontSize) view.fontSize = fontSize;
    Object.assign(view, { data: text, x, y, alpha: visible ? 1 : HIDDEN, h5bounds: boundsOf(text) });
    if (contentOf) view.draw?.(contentOf(text));
  }
  showViews(layer, texts);
}

const label = (text: { label: string }): string => text.label;

const glassName = ({ glass, label: name }: PartTextGlassData): string =>
  glass?.bom?.glassNameVisible === UNNAMED ? '' : name;

const pieceName = ({ fillRail }: PartTextFillRailData): string => GlassUtil.createGlassLabel(fillRail, true);

const pieceBounds = ({ fillRail }: PartTextFillRailData): Rectangle | null => RailUtil.getShapeRectRailFill(fillRail!);

function postBand({ corner }: PartTextCornerData): Rectangle {
  const { edge, shape } = corner!;
  const { x, y } = edge!.p1!;
  const length = edge!.length + 2 * BEYOND;
  return shape === 'corner_v'
    ? new Rectangle(x, edge!.p2!.y - BEYOND, 0, length)
    : new Rectangle(x - BEYOND, y, length, 0);
}
