import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import type { BentFrame } from './BentFrame';
import { listOf, type ModelPart, type SashTurn } from './ModelPart';

/** One movement: a turn about an axis, and a move in mm. */
export interface OpeningStep {
  /** In seconds. */
  duration: number;
  /** In degrees about the axis through the pivot, in the coordinates of what holds the moving node. */
  rotate?: { angle: number; pivot: Vector3Like; axis: Vector3Like };
  offset: Vector3Like;
  // Waits before the step, in seconds; only where steps run by themselves one after another.
  openDelay?: number;
  closeDelay?: number;
}

export interface OpeningContent {
  /** Names the node that moves. */
  content: string;
  /** A `FanOpenMode`, or `OpeningUtil.SEQUENCE`. */
  openMode: number;
  animation: OpeningStep[];
}

/** How the sashes of a design open; published models store it. */
export interface OpeningDescription {
  leafs: { fans: OpeningContent[] }[];
}

/** What kind of movement a sash makes; drawings of bars choose the cut for the lock by it. */
export const SashMovement = { NONE: 0, SLIDES: 1, SWINGS: 2 } as const;

const { SLIDE_DOUBLE, SLIDE_LEFT, SLIDE_LIFT_LEFT, SLIDE_LIFT_RIGHT, SLIDE_RIGHT } = FanOpenMode;
/** In mm along the frame, one after another. */
const SLIDES: Readonly<Record<number, readonly number[]>> = {
  [SLIDE_LEFT]: [360],
  [SLIDE_LIFT_LEFT]: [360],
  [SLIDE_RIGHT]: [-360],
  [SLIDE_LIFT_RIGHT]: [-360],
  [SLIDE_DOUBLE]: [360, -360],
};
const LEFT_HUNG: readonly number[] = [FanOpenMode.OPEN_LEFT_IN, FanOpenMode.OPEN_LEFT_OUT];
const RIGHT_HUNG: readonly number[] = [FanOpenMode.OPEN_RIGHT_IN, FanOpenMode.OPEN_RIGHT_OUT];
/** How far a side-hung sash comes off its hinge when it opens, in mm. */
const OFF_HINGE = { window: 80, door: 30 };
/** A slide along an arc is played as a turn. */
const TURN: number = FanOpenMode.OPEN_LEFT_IN;

const QUICK = 0.8;
const SLOW = 1.2;
/** Wider turns take longer, in degrees. */
const WIDE = 45;

/** Sashes that rock open as their handle turns. */
const ROCKING = {
  parts: 3,
  offset: new Vector3(10, 5, 0),
  delays: [
    [0, 0.8],
    [0.8, 0.8],
    [0.8, 0],
  ],
  handle: 30,
} as const;

/** Works out how sashes open. */
export class OpeningUtil extends NoInstance {
  /** Mode of steps that run by themselves one after another, with their delays. */
  static readonly SEQUENCE = 666;

  /** @param bent the frame of the sash when it is bent in plan */
  static describe(
    fan: ModelPart,
    bent: BentFrame | null,
    isWindow: boolean,
  ): { openMode: number; animation: OpeningStep[]; movement: number } {
    const { openMode = 0 } = fan;
    const slides = SLIDES[openMode];
    if (slides) {
      const animation = slides.map((x) => (bent ? slideRound(bent, x) : { duration: QUICK, offset: new Vector3(x) }));
      return { openMode: bent ? TURN : openMode, animation, movement: SashMovement.SLIDES };
    }
    if (openMode < FanOpenMode.OPEN_LEFT_IN || openMode > FanOpenMode.OPEN_RIGHT_DOWN_OUT)
      return { openMode, animation: [], movement: SashMovement.NONE };
    const off = isWindow ? OFF_HINGE.window : OFF_HINGE.door;
    const x = bent ? 0 : LEFT_HUNG.includes(openMode) ? off : RIGHT_HUNG.includes(openMode) ? -off : 0;
    const animation = listOf(fan.animation).map((turn) => ({
      duration: durationOf(turn.rotateAngle),
      rotate: {
        angle: turn.rotateAngle,
        pivot: bent
          ? Matrix4Helper.transformVector(bent.place(turn.rotateAxis), new Vector3())
          : Vector3.from(turn.rotateAxis),
        axis: axisOf(turn),
      },
      offset: new Vector3(x),
    }));
    return { openMode, animation, movement: SashMovement.SWINGS };
  }

  /** Sashes that open in stages while the handle rocks to and fro. */
  static describeRocking(fans: readonly ModelPart[], handle: string): { fans: OpeningContent[] } {
    let side = 1;
    const contents: OpeningContent[] = [];
    for (const fan of fans) {
      const { animation, id, openMode = 0 } = fan;
      if (!openMode) continue;
      if (LEFT_HUNG.includes(openMode)) side = 1;
      else if (RIGHT_HUNG.includes(openMode)) side = -1;
      const { x, y } = ROCKING.offset;
      const steps = listOf(animation).flatMap((turn) =>
        ROCKING.delays.map(([openDelay, closeDelay]) => ({
          duration: QUICK,
          rotate: {
            angle: turn.rotateAngle / ROCKING.parts,
            pivot: Vector3.from(turn.rotateAxis),
            axis: axisOf(turn),
          },
          offset: new Vector3(side * x, side * y),
          openDelay,
          closeDelay,
        })),
      );
      if (steps.length) contents.push({ content: id, openMode: OpeningUtil.SEQUENCE, animation: steps });
    }
    const rock = (angle: number): OpeningStep => ({
      duration: QUICK,
      rotate: { angle, pivot: new Vector3(), axis: new Vector3(0, 0, 1) },
      offset: new Vector3(),
      openDelay: 0,
      closeDelay: 0,
    });
    const animation = Array.from({ length: 2 * ROCKING.parts }, (_, i) =>
      rock((i % 2 ? side : -side) * ROCKING.handle),
    );
    contents.push({ content: handle, openMode: OpeningUtil.SEQUENCE, animation });
    return { fans: contents };
  }
}

function slideRound(bent: BentFrame, length: number): OpeningStep {
  const angle = MathUtil.radianToAngle(-length * bent.ratioAngle);
  const rotate = { angle, pivot: bent.origin, axis: new Vector3(0, 0, 1) };
  return { duration: durationOf(angle), rotate, offset: new Vector3() };
}

const durationOf = (angle: number): number => (Math.abs(angle) > WIDE ? SLOW : QUICK);

const axisOf = ({ rotateAxis: { axis } }: SashTurn): Vector3 =>
  new Vector3(Number(axis === 'x'), Number(axis === 'y'), Number(axis === 'z'));
