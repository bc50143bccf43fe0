/** How a rail scheme divides the fill of a sash, from the bottom up. Neighbouring panes have a strut between them. */
export abstract class RailShape {
  static readonly EQUAL = 'equal'; // one pane more than the scheme has rails, all equally high
  static readonly BOTTOM = 'bottom'; // panes of 0.25 and 0.75 of the height
  static readonly MIDDLE = 'middle'; // panes of 0.4, 0.2 and 0.4
}
