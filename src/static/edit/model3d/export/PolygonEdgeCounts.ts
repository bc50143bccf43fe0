export class EdgeCount {
  position = 0;
  /** How many points lie there. */
  total = 0;
}

/** The outermost positions of an outline. */
export class PolygonEdgeCounts {
  left = new EdgeCount();
  right = new EdgeCount();
  top = new EdgeCount();
  bottom = new EdgeCount();
}
