/** Material types of the bill of materials. */
export abstract class MaterielConsts {
  static readonly TYPE_FRAMEMAIN = 11; // frame main profile
  static readonly TYPE_FRAMEAUXI = 12; // frame auxiliary profile
  static readonly TYPE_MULLIONMAIN = 13; // mullion main profile
  static readonly TYPE_SASHMAIN = 14; // sash main profile
  static readonly TYPE_SASHAUXI = 15; // sash auxiliary profile
  static readonly TYPE_GLAZINGBEAD = 16; // glazing bead
  static readonly TYPE_LENGTHACCESSORY = 17; // accessory counted by length
  static readonly TYPE_NUMACCESSORY = 18; // accessory counted by pieces
  static readonly TYPE_HARDWARECOTROL = 51; // control hardware
  static readonly TYPE_HARDWARETRANSFORM = 52; // transmission hardware
  static readonly TYPE_LOCK = 53; // locking and turning hardware
  static readonly TYPE_CONNECTING = 54; // connectors
  static readonly TYPE_RUBBERSTRIP = 61; // rubber gasket
  static readonly TYPE_BRUSH = 62; // brush strip
  static readonly TYPE_CORNERBRACE = 63; // corner cleat
  static readonly TYPE_GLASS = 91; // glass
  static readonly TYPE_GAUZE = 92; // insect screen

  static readonly TYPEMAP = MaterielConsts.initType();

  /** A new map from each type to its label. */
  static initType(): Record<string, string> {
    return {
      [MaterielConsts.TYPE_FRAMEMAIN]: '框主料',
      [MaterielConsts.TYPE_FRAMEAUXI]: '框辅料',
      [MaterielConsts.TYPE_MULLIONMAIN]: '梃主料',
      [MaterielConsts.TYPE_SASHMAIN]: '扇主料',
      [MaterielConsts.TYPE_SASHAUXI]: '扇辅料',
      [MaterielConsts.TYPE_GLAZINGBEAD]: '压条',
      [MaterielConsts.TYPE_LENGTHACCESSORY]: '长度辅料',
      [MaterielConsts.TYPE_NUMACCESSORY]: '个数辅料',
      [MaterielConsts.TYPE_HARDWARECOTROL]: '五金控制类 ', // stored sheets have the blank too
      [MaterielConsts.TYPE_HARDWARETRANSFORM]: '五金转换类',
      [MaterielConsts.TYPE_LOCK]: '锁闭转动类',
      [MaterielConsts.TYPE_CONNECTING]: '连接类',
      [MaterielConsts.TYPE_RUBBERSTRIP]: '胶条',
      [MaterielConsts.TYPE_BRUSH]: '毛条',
      [MaterielConsts.TYPE_CORNERBRACE]: '角码',
      [MaterielConsts.TYPE_GLASS]: '玻璃',
      [MaterielConsts.TYPE_GAUZE]: '纱网',
    };
  }
}

/** The library knows the table by this name too. */
export { MaterielConsts as MaterielConstsCVERP };
