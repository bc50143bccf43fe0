/** Formula variables whose values are worked out for the part being judged. */
export abstract class ExpressionVariable {
  static readonly FRAME_IN = 'K_NEI'; // whether fixed lights, sashes or both ("固定+活动") border on a side of the frame
  static readonly FRAME_OUT = 'K_WAI'; // whether something is joined to that side from outside: "有" or "无"
  static readonly STICK_UD = 'T_SX'; // the same for both sides of a mullion, such as "固定/活动"
  static readonly BASE_ATTACH = 'YFJC'; // the bar that carries an accessory profile: "框", "梃" or "无"
  static readonly SECTION_LENGTH = 'CLCD'; // the length of the section's edge
  static readonly LEAF_CODE_IN = 'K_ZSCODE'; // the scheme numbers of the leaves inside the frame side
  static readonly NUM_HOLE = 'cnt'; // the number of units (樘数)
  static readonly FRAME_PRICE = 'kprc'; // the frame unit price (框单价)
}
