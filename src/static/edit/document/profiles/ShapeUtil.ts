import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { edgeOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { Memo } from '@edit/framework/records/Memo';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import type { LapData } from '../parts/LapData';
import type { PartData } from '../parts/PartData';
import type { PartSectionData } from '../parts/PartSectionData';
import { PartUtil } from '../parts/PartUtil';
import { isBaselineBar } from './baselineBar';
import { inward } from './inPlan';
import { LapUtil } from './LapUtil';
import { lineOf } from './lineOf';
import { SapwoodUtil } from './SapwoodUtil';
import { type Line, ShapeLines } from './ShapeLines';
import { ShapeOutlines } from './ShapeOutlines';

/** The two sides of a bar, the one towards its edge first. */
export interface BarLines {
  start: Line;
  end: Line;
  /** -1 when the edge material is drawn mirrored. */
  reverse: 1 | -1;
  /** -1 when the profile lies the other way round: then the bar's start is the profile's end line. */
  sign: 1 | -1;
}

const LINES = new Memo<PartSectionData, BarLines | null>();
const MAINS = new Memo<PartSectionData, PartSectionData | null>();

/**
 * Turns edges and parts into lines. The bases hold the outlines of the drawing; here stand the lines that bars are cut
 * by, from their profiles and edge materials.
 */
export class ShapeUtil extends ShapeOutlines {
  /**
   * A line of the section's profile, in plan coordinates.
   * @param code of `BaseLabel`, or "XYD" for the origin of the profile's drawing
   * @param reverse -1 when the edge material is drawn mirrored
   */
  static getGeomSection(section: PartSectionData, code: string, reverse = 1): Line | null {
    const { edge } = section;
    if (!edge) return null;
    return ShapeLines.offset(lineOf(edge), distanceOf(section, code, reverse), false, inward(section));
  }

  /** Those that bound the bar, whichever way its profile lies. */
  static getBarLines(section: PartSectionData): BarLines | null {
    return LINES.get(section, () => ShapeUtil.findBarLines(section));
  }

  private static findBarLines(section: PartSectionData): BarLines | null {
    const reverse = SapwoodUtil.retrieveReverse(section.sapwood, section);
    const sign = ShapeUtil.resolveReverse(section, reverse);
    const start = ShapeUtil.getGeomSection(section, ShapeUtil.resolveAssist('XQS', sign), reverse);
    const end = ShapeUtil.getGeomSection(section, ShapeUtil.resolveAssist('XZZ', sign), reverse);
    return start && end && { start, end, reverse, sign };
  }

  /** The bar that sets the geometry of the section's edge. */
  static getMainSection(section: PartSectionData): PartSectionData | null {
    const { edge, track } = section;
    return MAINS.get(section, () => PartUtil.retrieveSectionMainByEdge(edge, track, { superParts: true }));
  }

  /** From the section's edge to where its profile comes into sight. */
  static getSectionMovset(section: PartSectionData, factor = 1): number {
    const reverse = SapwoodUtil.retrieveReverse(section.sapwood, section);
    const code = ShapeUtil.resolveAssist('XJG', ShapeUtil.resolveReverse(section, reverse) * factor);
    return distanceOf(section, code, reverse);
  }

  /** From the start line of the edge's main bar to the design line, on the side where the section lies. */
  static calculateOffset(main: PartSectionData, section: PartSectionData, reverse: number): number {
    const { land } = main;
    const baseline = isBaselineBar(main) ? main.baseline : 0;
    if (!isPart(main, PartCode.SECTION_STICK)) return land * baseline;
    const near = ShapeOutlines.samedir(main, section) === (reverse === 1);
    return land * (near ? baseline : 1 - baseline) * reverse;
  }

  /**
   * -1 when the section's profile lies the other way round, its end line towards the edge. Edge materials mirror and turn
   * profiles in every combination; only the places of the lines tell.
   */
  static resolveReverse(section: PartSectionData, reverse = 1): 1 | -1 {
    return distanceOf(section, 'XQS', reverse) > distanceOf(section, 'XZZ', reverse) ? -1 : 1;
  }

  static resolveAssist(code: string, sign: number): string {
    return sign === -1 ? (ProfileUtil.MIRRORED[code] ?? code) : code;
  }

  /**
   * The cut at one end of a bar, from its start line to its end line; none where the bar ends square by itself.
   * @param xqs the bar's start line
   * @param xzz its end line
   */
  static resolveCorner(lap: LapData, xqs: Line, xzz: Line): Vector2D | null {
    const { host, start } = lap;
    const neighbour = lap.part;
    if (!host || !isPart(neighbour, PartUtil.SECTIONS) || !neighbour.profile) return null;
    const met = ShapeUtil.getBarLines(neighbour);
    if (!met) return null;
    const forward = LapUtil.resolveForward(lap.type, host.edge, start, edgeOf(neighbour), met.start, met.end);
    const mitre = lap.type.includes('45');
    if (!mitre && !lap.type.includes('90')) return null;

    const endOf = (line: Line): PointLike => (start ? line.__start : line.__end);
    const cut = (a: Line, stopA: Line, b: Line, stopB: Line, near: PointLike, far = near): Vector2D | null => {
      const from = ShapeLines.intersect(a, stopA, near);
      const to = ShapeLines.intersect(b, stopB, far);
      return from && to && new Vector2D(from, to);
    };
    const square = (stop: Line): Vector2D | null => cut(xqs, stop, xzz, stop, endOf(xqs), endOf(xzz));
    const step = ShapeUtil.getLapStep(lap, xqs, met.start);
    if (step) return square(step);
    if (!mitre) {
      const code = ShapeUtil.resolveAssist(lap.line, met.sign * forward);
      const seam = ShapeUtil.getSeam(host.edge, edgeOf(neighbour), start);
      return square(seam ?? ShapeUtil.getGeomSection(neighbour, code, met.reverse)!);
    }
    const main = mitredMain(host, neighbour);
    const own = (main && ShapeUtil.getBarLines(main)) ?? { start: xqs, end: xzz };
    const [first, second] = forward === -1 ? [met.end, met.start] : [met.start, met.end];
    const diagonal = cut(own.start, first, own.end, second, endOf(own.start));
    return main && diagonal ? cut(xqs, diagonal, xzz, diagonal, endOf(xqs)) : diagonal;
  }
}

/** From the section's edge to a line of its profile, positive to the inside. */
function distanceOf(section: PartSectionData, code: string, reverse: number): number {
  const { profile, sapwood, number } = section;
  const place = SapwoodUtil.retrieveProfileData(sapwood, profile, number);
  const { x = 0, xs = 1, ys = 1, ro = 0 } = place ?? {};
  const distance =
    Number(x) + (profile ? ProfileUtil.retrieveOffset(profile, code, Number(xs), Number(ys), -Number(ro)) : 0);
  const main = ShapeUtil.getMainSection(section);
  if (isPart(section, PartCode.SECTION_STICK))
    return isBaselineBar(main) ? distance - main.land * main.baseline : distance;
  return distance * reverse - (isBaselineBar(main) ? ShapeUtil.calculateOffset(main, section, reverse) : 0);
}

/**
 * An accessory bar that is mitred against a main bar is cut in one plane with the main bar of its own edge.
 */
function mitredMain(host: PartSectionData, neighbour: PartData): PartSectionData | null {
  const { SECTION_FRAME, SECTION_FAN } = PartCode;
  if (host.number === neighbour.number || (neighbour.code !== SECTION_FRAME && neighbour.code !== SECTION_FAN))
    return null;
  const main = PartUtil.retrieveSectionByCodeInEdge(host.edge, host.track, neighbour.code);
  return main?.profile && main.sapwood ? main : null;
}
