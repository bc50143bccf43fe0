import { childrenOf, type Module } from '@edit/codes/kinds';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { ModuleMemo } from '@edit/document/plan/ModuleMemo';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { StickFanUtil } from '@edit/document/sashBars/StickFanUtil';
import type { PartTextCornerData } from '@edit/document/texts/PartTextCornerData';
import type { PartTextFillRailData } from '@edit/document/texts/PartTextFillRailData';
import type { PartTextGlassData } from '@edit/document/texts/PartTextGlassData';
import type { PartTextLeafData } from '@edit/document/texts/PartTextLeafData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { Memo } from '@edit/framework/records/Memo';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Rectangle, type RectangleLike } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { RailPlaceUtil } from './RailPlaceUtil';

/** A remark stands this far down its leaf. */
const REMARK_HEIGHT = 0.3;
/** The name of a pane between rails stands this far down: halfway, it would cover the figure of the pane's height. */
const PANE_NAME_HEIGHT = 0.2;

/** Where texts belong in frames that are as they were. */
const homes = new ModuleMemo((_host: Module) => new Map<object, PointLike>());

/** Puts a text to its place, which `place` has to find only after a change of the frame. */
function seat(text: PointLike, { host }: PartData, place: () => void): void {
  const known = host && homes.get(host);
  const home = known?.get(text);
  if (home) {
    text.x = home.x;
    text.y = home.y;
  } else {
    place();
    known?.set(text, { x: text.x, y: text.y });
  }
}

/** Where the texts beside the parts stand. */
export class TextPlaceUtil extends NoInstance {
  /** Puts all texts of leaves and fills back to their places, wherever the user has moved them. */
  static placeAll(plan: ProjectData): void {
    // Texts change no outline, so that each is worked out once.
    Memo.within(() => {
      for (const text of plan.leafTexts.toArray()) {
        const { leaf } = text;
        if (leaf) seat(text, leaf, () => leaf.area && TextPlaceUtil.placeLeaf(text, leaf.area.bounds));
      }
      for (const text of plan.glassTexts.toArray()) {
        const { glass } = text;
        if (glass) seat(text, glass, () => glass.area && TextPlaceUtil.placeGlass(text));
      }
      for (const text of plan.fillRailTexts.toArray()) TextPlaceUtil.placeFillRail(text);
    });
  }

  /** Texts go along when the whole design is moved. */
  static moveAll(plan: ProjectData, { x, y }: PointLike): void {
    const { cornerTexts, fillRailTexts, glassTexts, leafTexts, texts } = plan;
    for (const each of [cornerTexts, fillRailTexts, glassTexts, leafTexts, texts])
      for (const text of each.toArray()) {
        text.x += x;
        text.y += y;
      }
  }

  static placeLeaf(text: PartTextLeafData, { left, top, right, bottom }: RectangleLike): void {
    text.x = (left + right) / 2;
    text.y = top + REMARK_HEIGHT * (bottom - top);
  }

  /** Mullions inside a sash don't cross the name of its glass: it stands in the largest pane. */
  static placeGlass(text: PartTextGlassData): void {
    const panes = panesOf(text).sort((a, b) => b.width * b.height - a.width * a.height);
    const { x, y } = RectangleUtil.getCenter(panes[0] ?? TextPlaceUtil.glassBounds(text));
    text.x = x;
    text.y = y;
  }

  static glassBounds(this: void, { glass }: Pick<PartTextGlassData, 'glass'>): Rectangle {
    return glass?.area ? ShapeUtil.getBoundsFill(glass) : new Rectangle();
  }

  /** What the text has to fit into, where it stands now. */
  static paneBounds(this: void, text: PartTextGlassData): Rectangle {
    const pane = panesOf(text).find((bounds) => bounds.contains(text.x, text.y));
    return pane ?? TextPlaceUtil.glassBounds(text);
  }

  static placeFillRail(text: PartTextFillRailData): void {
    const { fillRail } = text;
    const bounds = fillRail && RailPlaceUtil.getShapeRectRailFill(fillRail);
    if (!bounds) return;
    const { left, top, right, bottom } = bounds;
    const place = { x: (left + right) / 2, y: top + PANE_NAME_HEIGHT * (bottom - top) };
    // While its leaf is taken apart, a sash has coordinates of its own, but texts stay on the sketch.
    const { fan } = fillRail;
    const { x, y } = fan?.offsetInStickFan ? StickFanUtil.pointL2G(place, fan) : place;
    text.x = x;
    text.y = y;
  }

  /** Puts the label back onto the line of its post; along it the label stays where it is. */
  static seatCorner(text: PartTextCornerData): void {
    const { edge, shape } = text.corner ?? {};
    if (!edge?.p1) return;
    const axis = shape === 'corner_v' ? 'x' : 'y';
    text[axis] = edge.p1[axis];
  }
}

/** None of a glass in one piece. */
function panesOf({ glass }: PartTextGlassData): Rectangle[] {
  return childrenOf(glass, PartUtil.FILLS).flatMap((pane) => (pane.area ? [ShapeUtil.getBoundsFill(pane)] : []));
}
