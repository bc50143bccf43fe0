/*
 * Lays the sections that a cut meets in one row on a sheet, with distances and a title beneath.
 * Crosses are gathered by their place, and each is resolved through its profiles, their placement
 * and nested groups into polygons in mm. Only drawCross scales to pixels, so the helpers below
 * must keep to mm.
 */
import type { SectionPolygonData } from '@edit/catalog/drawings/SectionPolygonData';
import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import type { CrossCutData, CrossData } from './CrossCutData';
import { Sheet } from './Sheet';

/** Pixels a mm, and between the bars of the cut: what lies between them is only told. */
const SCALE = 2;
const BETWEEN = 160;
const INKS = ['#d5dae1', '#e4ebf2', '#c9d3dd'];

/** The profiles that a cut meets, beside each other in the order in which it meets them. */
export function drawCross({ axis, crosses }: CrossCutData): Sheet {
  const sheet = new Sheet();
  const places = [...new Set(crosses.map(({ place: at }) => at))].sort((a, b) => a - b);
  const bars = places.flatMap((at) => {
    const outlines = crosses.filter((cross) => cross.place === at).flatMap(outlinesOf);
    // A place without outlines is dropped, so the next distance spans from the bar before it to
    // the one after.
    return outlines.length ? [{ at, outlines }] : [];
  });
  const all = bars.flatMap(({ outlines }) => outlines.flatMap(({ points }) => points));
  // Shared by all bars, so that the sizes line up: a deepest point at 40 mm gives 40 * 2 + 30 =
  // 110.
  const foot = Math.max(0, ...all.map(({ y }) => y)) * SCALE + 30;
  let edge = 0;
  let last: { readonly at: number; readonly x: number } | null = null;
  for (const { at, outlines } of bars) {
    const xs = outlines.flatMap(({ points }) => points.map(({ x }) => x));
    // Puts the bar's leftmost point on the edge: with a smallest x of -15 and the edge at 280, the
    // origin lands at 310.
    const origin = edge - Math.min(...xs) * SCALE;
    for (const { ink, points } of outlines) {
      const placed = points.map(({ x, y }) => ({ x: origin + x * SCALE, y: y * SCALE }));
      sheet.polygon(placed, { fill: ink, opacity: 1 });
    }
    if (last) {
      // Taken from the places in mm, not from the picture, where the gap is fixed.
      const distance = String(MathUtil.float(at - last.at, 1));
      sheet.dimension({ x: last.x, y: foot }, { x: origin, y: foot }, distance, -8, 18);
    }
    last = { at, x: origin };
    edge = origin + Math.max(...xs) * SCALE + BETWEEN;
  }
  const title = axis === 'y' ? '水平剖面' : '垂直剖面';
  sheet.text(title, { x: (edge - BETWEEN) / 2, y: foot + 60 }, { size: 18 });
  return sheet;
}

/** Of all profiles of an edge material, each where it stands there. */
function outlinesOf({ flip, offset, profiles, sapwood }: CrossData): { ink: string; points: PointLike[] }[] {
  return profiles.flatMap((id, i) => {
    const profile = ProfileUtil.retrieveSection(id);
    if (!profile) return [];
    const { color: _, ...spot } = SapwoodUtil.retrieveProfileData(sapwood, profile) ?? { id };
    const turned = flip ? -1 : 1;
    // Ink follows the index in the list, so a fourth profile gets the first ink again.
    return polygonsOf(profile).map((points) => ({
      ink: INKS[i % INKS.length]!,
      points: points.map((point) => {
        const { x, y } = place(point, spot);
        // The offset is mirrored too: x 10 with offset 5 becomes -15 when flipped.
        return { x: turned * (x + offset), y };
      }),
    }));
  });
}

interface Spot {
  readonly x?: number;
  readonly y?: number;
  readonly xs?: number;
  readonly ys?: number;
  /** In degrees. */
  readonly ro?: number;
}

function place(point: PointLike, { ro = 0, x = 0, xs = 1, y = 0, ys = 1 }: Spot): PointLike {
  // Scaled first, then turned, then shifted. With xs -1, ro 180 and x 5, the point (10, 0) goes to
  // -10, 10 and at last 15.
  const turned = Point2DUtil.rotate({ x: point.x * xs, y: point.y * ys }, MathUtil.angleToRadian(ro));
  return { x: turned.x + x, y: turned.y + y };
}

/**
 * Groups may nest: a member's own placement applies before that of the group around it.
 */
function polygonsOf(profile: ProfileSectionData): PointLike[][] {
  if (profile.group)
    return profile.members.flatMap(({ place: spot, profile: member }) =>
      polygonsOf(member).map((points) => points.map((point) => place(point, spot))),
    );
  return ((profile.infos ?? []) as readonly SectionPolygonData[]).map(({ vertexes }) => [...vertexes]);
}
