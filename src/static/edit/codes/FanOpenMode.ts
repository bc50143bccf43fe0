/** How a sash opens. The hundreds tell the family: 0 fixed, 1 sliding, 2 turning or pushed out, 3 folding. */
export abstract class FanOpenMode {
  static readonly BRIGHT = 0;
  static readonly SLIDE_BRIGHT = 100;
  static readonly SLIDE_LEFT = 101;
  static readonly SLIDE_RIGHT = 102;
  static readonly SLIDE_DOUBLE = 103;
  static readonly SLIDE_LIFT_LEFT = 104;
  static readonly SLIDE_LIFT_RIGHT = 105;
  static readonly SLIDE_UP = 106;
  static readonly SLIDE_DOWN = 107;
  static readonly SLIDE_UPDOWN = 108;
  static readonly OPEN_LEFT_IN = 201;
  static readonly OPEN_LEFT_OUT = 202;
  static readonly OPEN_RIGHT_IN = 203;
  static readonly OPEN_RIGHT_OUT = 204;
  static readonly OPEN_UP_IN = 205;
  static readonly OPEN_UP_OUT = 206;
  static readonly OPEN_DOWN_IN = 207;
  static readonly OPEN_DOWN_OUT = 208;
  static readonly OPEN_LEFT_UP_IN = 209;
  static readonly OPEN_LEFT_UP_OUT = 210;
  static readonly OPEN_RIGHT_UP_IN = 211;
  static readonly OPEN_RIGHT_UP_OUT = 212;
  static readonly OPEN_LEFT_DOWN_IN = 213;
  static readonly OPEN_LEFT_DOWN_OUT = 214;
  static readonly OPEN_RIGHT_DOWN_IN = 215;
  static readonly OPEN_RIGHT_DOWN_OUT = 216;
  static readonly OPEN_PUSH_DOWN_OUT = 217;
  static readonly OPEN_PUSH_DOWN_IN = 218;
  static readonly FOLDING_LEFT_OUT = 301;
  static readonly FOLDING_RIGHT_OUT = 302;
  static readonly FOLDING_LEFT_IN = 303;
  static readonly FOLDING_RIGHT_IN = 304;

  static readonly LABLES: Readonly<Record<string, string>> = {
    [FanOpenMode.BRIGHT]: '固定',
    [FanOpenMode.SLIDE_BRIGHT]: '推拉固定',
    [FanOpenMode.SLIDE_LEFT]: '左推拉',
    [FanOpenMode.SLIDE_RIGHT]: '右推拉',
    [FanOpenMode.SLIDE_DOUBLE]: '左右推拉',
    [FanOpenMode.SLIDE_LIFT_LEFT]: '左提升推拉',
    [FanOpenMode.SLIDE_LIFT_RIGHT]: '右提升推拉',
    [FanOpenMode.OPEN_LEFT_IN]: '左内开',
    [FanOpenMode.OPEN_LEFT_OUT]: '左外开',
    [FanOpenMode.OPEN_RIGHT_IN]: '右内开',
    [FanOpenMode.OPEN_RIGHT_OUT]: '右外开',
    [FanOpenMode.OPEN_UP_IN]: '内悬',
    [FanOpenMode.OPEN_UP_OUT]: '外悬',
    [FanOpenMode.OPEN_DOWN_IN]: '内倒',
    [FanOpenMode.OPEN_DOWN_OUT]: '外倒',
    [FanOpenMode.OPEN_LEFT_UP_IN]: '左内开内悬',
    [FanOpenMode.OPEN_LEFT_UP_OUT]: '左外开外悬',
    [FanOpenMode.OPEN_RIGHT_UP_IN]: '右内开内悬',
    [FanOpenMode.OPEN_RIGHT_UP_OUT]: '右外开外悬',
    [FanOpenMode.OPEN_LEFT_DOWN_IN]: '左内开内倒',
    [FanOpenMode.OPEN_LEFT_DOWN_OUT]: '左外开外倒',
    [FanOpenMode.OPEN_RIGHT_DOWN_IN]: '右内开内倒',
    [FanOpenMode.OPEN_RIGHT_DOWN_OUT]: '右外开外倒',
    [FanOpenMode.OPEN_PUSH_DOWN_OUT]: '平行外推',
    [FanOpenMode.OPEN_PUSH_DOWN_IN]: '平行内推',
    [FanOpenMode.FOLDING_LEFT_OUT]: '左外折叠',
    [FanOpenMode.FOLDING_RIGHT_OUT]: '右外折叠',
    [FanOpenMode.FOLDING_LEFT_IN]: '左内折叠',
    [FanOpenMode.FOLDING_RIGHT_IN]: '右内折叠',
  };

  /** Sashes that count as sliding. */
  static readonly SLIDES_JUDGE: Readonly<Record<string, true | undefined>> = {
    [FanOpenMode.SLIDE_BRIGHT]: true,
    [FanOpenMode.SLIDE_LEFT]: true,
    [FanOpenMode.SLIDE_RIGHT]: true,
    [FanOpenMode.SLIDE_DOUBLE]: true,
    [FanOpenMode.SLIDE_LIFT_LEFT]: true,
    [FanOpenMode.SLIDE_LIFT_RIGHT]: true,
  };
}
