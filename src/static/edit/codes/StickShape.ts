/** Direction of the bar of a mullion scheme. A freely drawn one has the shape "free". */
export abstract class StickShape {
  static readonly HORIZONTAL = 'line_h'; // horizontal mullion
  static readonly VERTICAL = 'line_v'; // vertical mullion
}
