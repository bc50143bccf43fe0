import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { ProfileSectionData } from '../materials/ProfileSectionData';

/** Reads where the lines of a profile's cross-section lie, in mm. */
export class CrossSectionUtil extends NoInstance {
  /** Lines that change places when a profile is mirrored. */
  static readonly MIRRORED: Readonly<Record<string, string>> = {
    XQS: 'XZZ',
    XZZ: 'XQS',
    XCR: 'XFC',
    XFC: 'XCR',
    XJG: 'XFJ',
    XFJ: 'XJG',
  };

  /** Offsets found so far, by the lines of a profile; they hold while these and its drawing stay the same. */
  private static readonly offsets = new WeakMap<object, { bounds: Rectangle; values: Map<string, number> }>();

  /** What a drawing covers, in the drawing's own coordinates. An empty one gets a square of 1 mm. */
  static bounds(profile: ProfileSectionData): Rectangle {
    const xs: number[] = [];
    const ys: number[] = [];
    const add = (x: number, y: number): void => {
      xs.push(x);
      ys.push(y);
    };
    if (profile.group) {
      for (const { profile: member, place } of profile.members) {
        const { left, top, right, bottom } = member.bounds;
        const { x = 0, y = 0, xs: scaleX = 1, ys: scaleY = 1, ro = 0 } = place;
        for (const [cornerX, cornerY] of [
          [left, top],
          [right, top],
          [right, bottom],
          [left, bottom],
        ] as const) {
          const turned = rotate(cornerX * scaleX, cornerY * scaleY, -ro);
          add(turned.x + x, turned.y + y);
        }
      }
    } else {
      const { polylines, lines } = (profile.json ?? {}) as {
        polylines?: readonly ({ vertex?: readonly number[] | null } | null)[];
        lines?: readonly number[];
      };
      const flats = [...(polylines ?? []).map((outline) => outline?.vertex), lines];
      for (const flat of flats)
        for (let i = 0; flat && i + 1 < flat.length; i += 2) add(Number(flat[i]), Number(flat[i + 1]));
    }
    const left = Math.min(...xs);
    const top = Math.min(...ys);
    const sides = [left, top, Math.max(...xs) - left, Math.max(...ys) - top].map((side) => MathUtil.float(side, 2));
    return sides.every(Number.isFinite) ? new Rectangle(...sides) : new Rectangle(0, 0, 1, 1);
  }

  /** Where a line lies across the profile: by its own offset, that of another line, or the given value. */
  static ownOffset(profile: ProfileSectionData, code: string, otherwise: string, value: number): number {
    const { assists } = profile;
    return (assists.get(code) ?? assists.get(otherwise))?.offset ?? value;
  }

  /**
   * Where a line lies once the edge material has placed the profile.
   * @param rotation in degrees, after the scales
   * @param reverse -1 on edges that the edge material serves mirrored
   */
  static offset(profile: ProfileSectionData, code: string, scaleX = 1, scaleY = 1, rotation = 0, reverse = 1): number {
    const { bounds, assists } = profile;
    let known = CrossSectionUtil.offsets.get(assists);
    if (known?.bounds !== bounds) CrossSectionUtil.offsets.set(assists, (known = { bounds, values: new Map() }));
    const place = `${code} ${scaleX} ${scaleY} ${rotation} ${reverse}`;
    let offset = known.values.get(place);
    if (offset === undefined) {
      offset = CrossSectionUtil.findOffset(profile, code, scaleX, scaleY, rotation, reverse);
      known.values.set(place, offset);
    }
    return offset;
  }

  private static findOffset(
    profile: ProfileSectionData,
    code: string,
    scaleX: number,
    scaleY: number,
    rotation: number,
    reverse: number,
  ): number {
    const { left, top, right, bottom } = profile.bounds;
    const { assists } = profile;
    const { MIRRORED } = CrossSectionUtil;
    const start = CrossSectionUtil.ownOffset(profile, 'XQS', '', left);
    const end = CrossSectionUtil.ownOffset(profile, 'XZZ', '', right);
    const placed = (x: number, y: number) => rotate(x * scaleX, y * scaleY, rotation);
    const own = assists.get(code)?.offset;
    const offset = (): number => {
      switch (code) {
        case 'XZJ':
          return (start + end) / 2;
        case 'XYD':
          return 0;
        case 'XQS':
        case 'XBL':
          return placed(own ?? left, top).x;
        case 'YQS':
          return placed(own ?? left, top).y;
        case 'XZZ':
        case 'XBR':
          return placed(own ?? right, bottom).x;
        case 'YZZ':
          return placed(own ?? right, bottom).y;
      }
      const reversed = code === 'XFC' || code === 'XFJ';
      if (!reversed && (reverse !== -1 || !MIRRORED[code])) return placed(own ?? end, bottom).x;
      const line = assists.get(reverse === -1 ? MIRRORED[code]! : code);
      // Without a line of its own a reversed line is the plain one, mirrored about the profile's middle.
      const plain = reversed ? MIRRORED[code]! : code;
      return placed(line?.offset ?? start + end - CrossSectionUtil.ownOffset(profile, plain, 'XZZ', right), bottom).x;
    };
    return MathUtil.float(offset(), 2);
  }
}

function rotate(x: number, y: number, degrees: number): { x: number; y: number } {
  const angle = MathUtil.angleToRadian(degrees);
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  return { x: x * cos - y * sin, y: x * sin + y * cos };
}
