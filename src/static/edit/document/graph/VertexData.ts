import { flag, held, link, record, text } from '@edit/framework/records/record';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Point } from '@edit/geometry/plane/Point';
import type { AreaData } from './AreaData';
import type { EdgeData } from './EdgeData';
import { EdgeUtil } from './EdgeUtil';
import { SerialData } from './SerialData';
import { VertexUtil } from './VertexUtil';

const edgeLink = (key: string) => link<EdgeData>(key, (id) => EdgeUtil.retrieveData(id));

/** A point of the design graph, in mm. Coordinates are kept to a thousandth, so that moved ends still meet. */
export class VertexData extends record(SerialData, {
  /** Belongs to the graph inside a leaf. */
  leaf: flag('leaf'),
  /** Belongs to the graph of a mullion inside a sash. */
  stickFan: flag('stickFan'),
  /** A side that meets the mullion here was dragged in or out, which left a step in the outline. */
  dragSplit: flag('dragSplit'),
  curve: flag('curve'),
  breakedID: text('breakedID'),
  /** The vertex this one was split from. */
  breaked: link<VertexData>('breakedID', (id) => VertexUtil.retrieveData(id)),
  lapEdgeID: text('lapEdgeID'),
  /** The edge that the mullion's end at this vertex laps on. */
  lapEdge: edgeLink('lapEdgeID'),
  hostEdgeID: text('hostEdgeID'),
  /** The mullion's own edge that ends here. */
  hostEdge: edgeLink('hostEdgeID'),
  leftEdgeID: text('leftEdgeID'),
  rightEdgeID: text('rightEdgeID'),
  /** The pieces on both sides of a mullion's end that divides an edge. */
  leftEdge: edgeLink('leftEdgeID'),
  rightEdge: edgeLink('rightEdgeID'),
  /** Whether its handle shows. */
  visible: held(false),
  /** The frame's whole opening, when it is an empty rectangle that can be resized by this corner. */
  topArea: held<AreaData | null>(null),
}) {
  declare view: object | null;

  constructor(raw?: object | string | null) {
    super(raw, 'vertex');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.view ??= null;
  }

  get x(): number {
    return this.getProperty('x', 'number', 0) as number;
  }

  set x(value: number) {
    this.setProperty('x', MathUtil.float(value, 3));
  }

  /** Stored as "z", as plans have always had it. */
  get y(): number {
    return this.getProperty('z', 'number', 0) as number;
  }

  set y(value: number) {
    this.setProperty('z', MathUtil.float(value, 3));
  }

  get point(): Point {
    return new Point(this.x, this.y);
  }

  get showInRuler(): boolean {
    return VertexUtil.showInRuler(this);
  }

  override toString(): string {
    return `[${this.id.split('-')[0]}(${this.x},${this.y})]`;
  }
}
