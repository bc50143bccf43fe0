import type { SectionData } from './SectionData';

/** What stands in the cross-section of an edge. Here "gauze" is the insect-screen sash, "securitymesh" the mesh. */
export abstract class SectionConsts {
  // Ids that stand for a fill among the profiles of an edge.
  static readonly ID_GLASS = '900';
  static readonly ID_GAUZE = '901';
  static readonly ID_SECURITYMESH = '902';

  static readonly STATE_ADD = 'add';
  static readonly STATE_EDIT = 'edit';
  static readonly STATE_DELETE = 'delete';

  static readonly TYPE_GLASS = 'glass';
  static readonly TYPE_GAUZE = 'gauze';
  static readonly TYPE_SECURITYMESH = 'securitymesh';
  static readonly TYPE_BASELINE = 'baseLine';
  static readonly TYPE_LEAFMAIN = 'leafMain';
  static readonly TYPE_LEAFOTHER = 'leafOther';
  static readonly TYPE_TRACKLINE = 'TrackLine';
  static readonly TYPE_ACCESSORY = 'accessory';
  static readonly TYPE_SECTION = 'section';

  static readonly TYPEMAP = SectionConsts.initType();
  static readonly COLORMAP = SectionConsts.initColor();

  /** Fills have no drawing of their own. Start-up makes these. */
  static SECTION_GLASS: SectionData | null = null;
  static SECTION_GAUZE: SectionData | null = null;
  static SECTION_SECURITYMESH: SectionData | null = null;

  static initType(): Readonly<Record<string, string>> {
    return {
      [SectionConsts.TYPE_GLASS]: '玻璃',
      [SectionConsts.TYPE_GAUZE]: '纱扇',
      [SectionConsts.TYPE_SECURITYMESH]: '防盗网',
      [SectionConsts.TYPE_BASELINE]: '基线',
      [SectionConsts.TYPE_LEAFMAIN]: '扇主',
      [SectionConsts.TYPE_LEAFOTHER]: '其它',
      [SectionConsts.TYPE_ACCESSORY]: '辅料',
      [SectionConsts.TYPE_SECTION]: '型材',
    };
  }

  static initColor(): Readonly<Record<string, number>> {
    return {
      [SectionConsts.TYPE_GLASS]: 0x1890ff,
      [SectionConsts.TYPE_GAUZE]: 0x1890ff,
      [SectionConsts.TYPE_SECURITYMESH]: 0x1890ff,
      [SectionConsts.TYPE_BASELINE]: 0x0472cb,
      [SectionConsts.TYPE_LEAFMAIN]: 0x4c8f26,
      [SectionConsts.TYPE_LEAFOTHER]: 0xf7b74d,
      [SectionConsts.TYPE_ACCESSORY]: 0xfd7a3c,
    };
  }
}
