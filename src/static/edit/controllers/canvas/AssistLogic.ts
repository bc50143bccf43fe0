import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { Point } from '@edit/geometry/plane/Point';
import type { PointLike } from '@edit/geometry/plane/Point';

/** Points that the pointer snaps to. */
export class AssistLogic extends DWLogic {
  /** For a canvas without a plan. */
  clear(): void {
    this.logics.ruler.clear();
  }

  /**
   * Reads out where the pointer is, and aligns it.
   * @param coord where the read-out starts from
   * @param align whether points snap to the plan
   * @param points further ones to snap to
   */
  showAssist(
    state: string,
    coord: PointLike | null,
    align = true,
    alignAngle = false,
    alignEdges = false,
    points: readonly PointLike[] | null = null,
  ): void {
    this.notBuilt('showAssist');
  }

  hideAssist(): void {
    this.notBuilt('hideAssist');
  }

  clearAssist(): void {
    this.notBuilt('clearAssist');
  }

  /** Moves a point onto what is near, and returns it. */
  nearest(point: Point, radius = 20, ...targets: object[]): Point {
    return this.notBuilt('nearest', point);
  }

  /** Draws the guide lines of an aligned point. */
  move(point: PointLike, snapped = false): void {
    this.notBuilt('move');
  }

  /** Shows where equally spaced mullions would go. */
  showEquipartition(direction: string, count: number): void {
    this.notBuilt('showEquipartition');
  }

  hideEquipartition(): void {
    this.notBuilt('hideEquipartition');
  }
}
