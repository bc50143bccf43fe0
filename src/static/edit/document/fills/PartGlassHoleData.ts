import { GlassHoleType } from '@edit/codes/GlassHoleType';
import { assign } from '@edit/framework/records/assign';
import { held, record } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PartGlassData } from './PartGlassData';

const { FRAME_LEFT_TOP, FRAME_RIGHT_TOP, FRAME_LEFT_BOTTOM, FRAME_RIGHT_BOTTOM } = GlassHoleType;
const { GLASS_LEFT_TOP, GLASS_RIGHT_TOP, GLASS_LEFT_BOTTOM, GLASS_RIGHT_BOTTOM } = GlassHoleType;

/**
 * One of the eight corners. A text that is none of them counts as what the sketch takes it for, so that the workshop
 * drills the hole in the same place.
 */
const cornerOf = (text: string): string =>
  `${text.includes('框') ? '框' : '玻璃'}${text.includes('右') ? '右' : '左'}${text.includes('下') ? '下' : '上'}`;

/** A hole drilled through a glass. Lengths in mm. */
export class PartGlassHoleData extends record(Object, {
  /** 0 round, 1 rectangular. */
  type: held(0),
  /** Radius of a round one. */
  r: held(0),
  /** Size of a rectangular one. */
  width: held(0),
  height: held(0),
  /** A GlassHoleType: which corner the hole is measured from. */
  position: held(''),
  /** From the sides of the frame or glass to the centre. All four are kept; the position says which two count. */
  left: held(0),
  right: held(0),
  top: held(0),
  bottom: held(0),
  x: held(0),
  y: held(0),
}) {
  editable = true;

  constructor(readonly part: PartGlassData | null) {
    super();
    assign(this, { type: 0, r: 50, width: 100, height: 100, position: FRAME_LEFT_TOP });
    assign(this, { left: 0, right: 0, top: 0, bottom: 0, x: 0, y: 0 });
  }

  /** Takes over a stored hole, or the wishes for a new one; distances that it doesn't name are a fifth of the glass. */
  init(from: JsonMap): void {
    /** A distance of 0 is one, but a size of 0 is none. */
    const distance = (key: string, across: 'width' | 'height'): number => {
      const given = from[key];
      if (given != null && given !== '' && !Number.isNaN(Number(given))) return Number(given);
      return MathUtil.float((this.part?.area?.bounds?.[across] ?? 0) * 0.2, 1);
    };
    this.x = Number(from.x) || 0;
    this.y = Number(from.y) || 0;
    this.r = Number(from.r) || this.r;
    this.width = Number(from.width) || this.width;
    this.height = Number(from.height) || this.height;
    this.top = distance('top', 'height');
    this.left = distance('left', 'width');
    this.right = distance('right', 'width');
    this.bottom = distance('bottom', 'height');
    this.type = Number(from.type) || this.type;
    this.position = cornerOf(String(from.position || FRAME_LEFT_TOP));
    this.placeGlass(from);
  }

  /** Until an opened plan is calculated again, its holes know how far their glass stands from the frame. */
  private placeGlass({ offRealH, offRealV }: JsonMap): void {
    const { part, position } = this;
    if (!part || !position.includes('框') || typeof offRealH !== 'number' || typeof offRealV !== 'number') return;
    if (position.includes('左')) part.marginFrameL ||= this.left - offRealH;
    else part.marginFrameR ||= this.right - offRealH;
    if (position.includes('上')) part.marginFrameT ||= this.top - offRealV;
    else part.marginFrameB ||= this.bottom - offRealV;
  }

  /** From the edge of the glass to the centre. */
  get offRealH(): number {
    switch (this.position) {
      case FRAME_LEFT_TOP:
      case FRAME_LEFT_BOTTOM:
        return this.left - (this.part?.marginFrameL ?? 0);
      case FRAME_RIGHT_TOP:
      case FRAME_RIGHT_BOTTOM:
        return this.right - (this.part?.marginFrameR ?? 0);
      case GLASS_LEFT_TOP:
      case GLASS_LEFT_BOTTOM:
        return this.left;
      case GLASS_RIGHT_TOP:
      case GLASS_RIGHT_BOTTOM:
        return this.right;
      default:
        return 0;
    }
  }

  get offRealV(): number {
    switch (this.position) {
      case FRAME_LEFT_TOP:
      case FRAME_RIGHT_TOP:
        return this.top - (this.part?.marginFrameT ?? 0);
      case FRAME_LEFT_BOTTOM:
      case FRAME_RIGHT_BOTTOM:
        return this.bottom - (this.part?.marginFrameB ?? 0);
      case GLASS_LEFT_TOP:
      case GLASS_RIGHT_TOP:
        return this.top;
      case GLASS_LEFT_BOTTOM:
      case GLASS_RIGHT_BOTTOM:
        return this.bottom;
      default:
        return 0;
    }
  }

  /** The stored form. Readers of the plan find the real offsets there; `init` doesn't need them. */
  toObject(): JsonMap {
    const { x, y, width, height, offRealH, offRealV, r, type, left, top, right, bottom, position } = this;
    return { x, y, width, height, offRealH, offRealV, r, type, left, top, right, bottom, position };
  }
}
