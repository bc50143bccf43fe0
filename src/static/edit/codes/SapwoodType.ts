/** Which profiles an edge material brings together. */
export abstract class SapwoodType {
  static readonly FRAME_OUTSIDE = 1; // frame and mullion bars with their accessories
  static readonly FRAME_FAN = 2; // sash bars, beads, sash mullions and fills, with the bar behind them
  static readonly FRAME_TRANSFER = 3; // transfer frames
  static readonly CORNER = 4; // corner posts

  static readonly LABEL_MAP: Readonly<Record<string, string>> = {
    [SapwoodType.FRAME_OUTSIDE]: '框外',
    [SapwoodType.FRAME_FAN]: '框扇',
    [SapwoodType.FRAME_TRANSFER]: '转换框',
  };
}
