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
}
