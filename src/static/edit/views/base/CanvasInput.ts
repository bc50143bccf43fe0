import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { RailRulerData } from '@edit/document/parts/RailRulerData';
import type { RulerData } from '@edit/document/graph/RulerData';
import type { WallRulerData } from '@edit/document/graph/WallRulerData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';

/**
 * What the canvas hands on to the controllers: presses, clicks and finished gestures. Those that a controller doesn't
 * know have no effect.
 */
export interface CanvasInput {
  readonly select: {
    click?(target: object): void;
    doubleClick?(target: object): void;
  };
  readonly sketch: {
    vertexDrag?(handle: object): void;
    partDrag?(view: object): void;
    baleClick?(label: object): void;
    /** Of the drawing; its sides are no numbers before it is laid out. */
    getClipInfo?(): Rectangle;
  };
  readonly frameDrager: {
    /** @param stickEdge the mullion that laps on the edge */
    dragSide?(edge: EdgeData, stickEdge: EdgeData | null, dx: number, dy: number): void;
    topLeftDownHandler?(event: object): void;
    topLeftUpHandler?(event: object): void;
  };
  readonly ruler: {
    startDrag?(ruler: RulerData): void;
    startDragRail?(ruler: RailRulerData, view: object): void;
    /** Offers the base lines of the mullions at the end of a frame's ruler. */
    baselabelDownHandler?(frame: PartFrameData, end: PointLike, axis: 'x' | 'y'): void;
  };
  readonly wall: { moveWallRuler?(ruler: WallRulerData, from: number, to: number): void };
  readonly text: { mouseDown?(event: object): void; drawFillRails?(clear: boolean): void };
  readonly sapwood: { displayTip?(shown: boolean, tip: object): void };
  readonly elevationArc: {
    displayView?(shown: boolean): void;
    initData?(frame: PartFrameData): void;
    moveLabel?(frame: PartFrameData, top: number): void;
  };
}
