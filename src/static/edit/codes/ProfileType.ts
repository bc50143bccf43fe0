/** Kinds of profiles. Bars and accessories store theirs as "toptype", fills as "materieltype". */
export abstract class ProfileType {
  static readonly SECTION = 1; // bar
  static readonly ACCESS_LEN = 2; // accessory counted by length
  static readonly ACCESS_NUM = 5; // accessory counted by pieces: hardware
  static readonly ACCESS_PAK = 6; // hardware pack
  static readonly FILL_GLASS = 91;
  static readonly FILL_YARN = 92; // insect screen
  static readonly FILL_GLASS_SCHEME = 93;
  static readonly FILL_GAUZE = 95; // security mesh
  static readonly FILL_TECHNICS = 99; // glass technics

  static readonly LABELS: Readonly<Record<string, string>> = {
    [ProfileType.SECTION]: '型材',
    [ProfileType.ACCESS_LEN]: '长度辅料',
    [ProfileType.ACCESS_NUM]: '配件',
    [ProfileType.ACCESS_PAK]: '配件包',
    [ProfileType.FILL_GLASS]: '玻璃',
    [ProfileType.FILL_YARN]: '纱网',
  };

  /** What lists of profiles call each kind. */
  static readonly TYPE_NAMES: Readonly<Record<string, string>> = {
    [ProfileType.SECTION]: '型材',
    [ProfileType.ACCESS_LEN]: '长度辅料',
    [ProfileType.ACCESS_NUM]: '个数辅料',
    [ProfileType.FILL_GLASS]: '玻璃',
    [ProfileType.FILL_YARN]: '纱网',
    [ProfileType.FILL_GAUZE]: '防盗网',
    [ProfileType.FILL_TECHNICS]: '玻璃工艺',
  };
  static readonly OTHER_NAME = '其他';

  /** Colours that profiles are drawn in where they have none of their own. */
  static readonly TYPE_COLORS: Readonly<Record<string, number>> = {
    [ProfileType.SECTION]: 0xd90303,
    [ProfileType.ACCESS_LEN]: 0x844242,
    [ProfileType.ACCESS_NUM]: 0x00fc23,
    [ProfileType.FILL_GLASS]: 0x36e3f3,
    [ProfileType.FILL_YARN]: 0x7b2258,
  };
  static readonly OTHER_COLOR = 0x999999;
}
