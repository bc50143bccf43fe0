/** An arc by all its measures: lengths in mm, the central angle in radians. */
export interface ArcSolution {
  arcLength: number;
  /** From the chord's middle to the arc. */
  chordHeight: number;
  chordLength: number;
  radius: number;
  angle: number;
}

/** Halvings after which a double can't be divided any further. */
const HALVINGS = 100;
const CLOSE_ENOUGH = 1e-6;

/** Solves an arc from two of its measures. */
export class ArcMathUtil {
  /**
   * From the arc's length and its chord height, 0 < height <= length / PI: at most a semicircle. Input out of that range
   * gives the nearest arc the search can reach.
   */
  static calcArc1(arcLength: number, chordHeight: number): ArcSolution {
    let low = 0;
    let high = Math.PI;
    let angle = Math.PI / 2;
    let radius = 0;
    for (let i = 0; i < HALVINGS; i++) {
      // 2 sin²(a / 4) is 1 - cos(a / 2) without the loss of digits that flat arcs would suffer.
      radius = chordHeight / (2 * Math.sin(angle / 4) ** 2);
      const excess = angle * radius - arcLength;
      if (Math.abs(excess) < CLOSE_ENOUGH) break;
      if (excess > 0) low = angle;
      else high = angle;
      angle = (low + high) / 2;
    }
    return { arcLength, chordHeight, chordLength: 2 * radius * Math.sin(angle / 2), radius, angle };
  }

  /** From chord and height; a height above half the chord gives the major arc. */
  static calcArc2(chordLength: number, chordHeight: number): ArcSolution {
    const half = Math.PI - 2 * Math.atan(chordLength / (2 * chordHeight));
    const radius = chordLength / 2 / Math.sin(half);
    return { arcLength: 2 * half * radius, chordHeight, chordLength, radius, angle: 2 * half };
  }

  /** From the arc's length and its radius. */
  static calcArc3(arcLength: number, radius: number): ArcSolution {
    const angle = arcLength / radius;
    return {
      arcLength,
      chordHeight: radius * (1 - Math.cos(angle / 2)),
      chordLength: 2 * radius * Math.sin(angle / 2),
      radius,
      angle,
    };
  }

  /** From chord and radius. @param major 1 for the longer of the two arcs */
  static calcArc4(chordLength: number, radius: number, major = 0): ArcSolution {
    const minor = Math.asin(chordLength / (2 * radius));
    const half = major === 1 ? Math.PI - minor : minor;
    const chordHeight = radius * (1 - Math.cos(half));
    return { arcLength: 2 * half * radius, chordHeight, chordLength, radius, angle: 2 * half };
  }

  /** From chord and central angle. */
  static calcArc5(chordLength: number, angle: number): ArcSolution {
    const radius = chordLength / 2 / Math.sin(angle / 2);
    const chordHeight = radius - chordLength / 2 / Math.tan(angle / 2);
    return { arcLength: radius * angle, chordHeight, chordLength, radius, angle };
  }
}
