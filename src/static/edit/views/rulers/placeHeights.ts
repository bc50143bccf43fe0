import { DesignConsts } from '@edit/framework/session/DesignConsts';

/** An upright ruler inside a frame. */
export interface Height {
  /** Of what it measures, in mm. */
  readonly x: number;
  readonly top: number;
  readonly bottom: number;
  /** The side it stands on if it can: -1 left, 1 right. */
  readonly direct: -1 | 1;
  /** Of its label. */
  readonly lines: number;
  /** Of its own sash, where it is read best. */
  readonly sash?: { readonly left: number; readonly right: number } | null;
}

export interface HeightPlace {
  readonly direct: -1 | 1;
  /** How many bands lie between the ruler and what it measures. */
  readonly band: number;
}

const BAND = DesignConsts.THICKNESS_RULER;
const BANDS = [0, 1, 2];
/** What a line of text takes up at the smallest zoom at which it can be read, in mm. */
const LINE = 120;

/**
 * Sides on which the rulers of a frame's hardware don't cover each other, nor the rulers around the frame. Handles often
 * sit close to the frame or on both sides of a mullion. Where there is no room, a ruler stays on its own side.
 */
export function placeHeights(heights: readonly Height[], left: number, right: number): HeightPlace[] {
  const taken: { from: number; to: number; top: number; bottom: number }[] = [];
  return heights.map(({ x, top, bottom, direct, lines, sash }) => {
    const reach = (LINE * lines) / 2;
    const places = BANDS.flatMap((band) => [direct, -direct as -1 | 1].map((side) => ({ direct: side, band })));
    const roomOf = (place: HeightPlace) => {
      const middle = x + place.direct * BAND * (place.band + 0.5);
      return { from: middle - reach, to: middle + reach, top, bottom };
    };
    const isFree = (place: HeightPlace, least: number, most: number): boolean => {
      const { from, to } = roomOf(place);
      if (from < least || to > most) return false;
      return !taken.some((each) => each.from < to && from < each.to && each.top < bottom && top < each.bottom);
    };
    const free =
      places.find((place) => sash && isFree(place, sash.left, sash.right)) ??
      places.find((place) => isFree(place, left, right));
    const place = free ?? places[0]!;
    taken.push(roomOf(place));
    return place;
  });
}
