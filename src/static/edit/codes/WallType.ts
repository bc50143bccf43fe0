/** Kind of a wall. */
export abstract class WallType {
  static readonly FREE = 'free'; // drawn by the user; follows no frame
  static readonly FRAME = 'frame'; // the wall around the opening that the frames fill
  static readonly RIGUP = 'rigup'; // a wall attached to one side of a frame
}
