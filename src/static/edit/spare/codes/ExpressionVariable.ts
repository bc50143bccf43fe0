/** Formula variables whose values are worked out for the part being judged. */
export abstract class ExpressionVariable {
  static readonly FRAME_IN = 'K_NEI'; // the leaf kinds inside the frame side: "固定", "活动" or "固定+活动"
  static readonly FRAME_OUT = 'K_WAI'; // "有" when the frame side is joined to another frame, else "无"
  static readonly STICK_UD = 'T_SX'; // the leaf kinds on the two sides of a mullion, joined by "/"
  static readonly BASE_ATTACH = 'YFJC'; // what an accessory rests on: "框" (frame), "梃" (mullion) or "无"
  static readonly SECTION_LENGTH = 'CLCD'; // the length of the section's edge
  static readonly LEAF_CODE_IN = 'K_ZSCODE'; // the scheme numbers of the leaves inside the frame side
  static readonly NUM_HOLE = 'cnt'; // the number of units (樘数)
  static readonly FRAME_PRICE = 'kprc'; // the frame unit price (框单价)
}
