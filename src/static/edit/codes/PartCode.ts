/** Kinds of parts, as plans and catalogs name them. Those that begin with "section_" are profile pieces of a main part. */
export abstract class PartCode {
  static readonly FRAME = 'frame'; // outer frame of one window or door unit
  static readonly SECTION_FRAME = 'section_frame'; // profile bar of one frame side
  static readonly SECTION_FRAME_ACCESS = 'section_frame_access'; // accessory profile along one frame side
  static readonly SECTION_SILL = 'section_sill'; // sill bar under a frame
  static readonly STICK = 'stick'; // mullion dividing a frame opening
  static readonly SECTION_STICK = 'section_stick'; // profile bar of a mullion
  static readonly SECTION_STICK_ACCESS = 'section_stick_access'; // accessory profile of a mullion
  static readonly LEAF = 'leaf'; // all that fills one opening: a fixed light, or sashes with their tracks
  static readonly FAN = 'fan'; // sash inside a leaf
  static readonly SECTION_FAN = 'section_fan'; // profile bar of one sash side
  static readonly SECTION_FAN_ACCESS = 'section_fan_access'; // accessory profile of a sash side
  static readonly SECTION_BATTEN = 'section_batten'; // glazing bead of a sash or fixed light
  static readonly STICK_FAN = 'stickFan'; // mullion within a sash; the panes beside it belong to the same sash
  static readonly SECTION_STICK_FAN = 'section_stick_fan'; // profile bar of a sash mullion
  static readonly SECTION_STICK_FAN_BATTEN = 'section_stick_fan_batten'; // glazing bead along a sash mullion
  static readonly SECTION_STICK_FAN_ACCESS = 'section_stick_fan_access'; // accessory profile of a sash mullion
  static readonly GLASS = 'glass'; // glass fill
  static readonly YARN = 'yarn'; // insect-screen fill
  static readonly GAUZE = 'gauze'; // security mesh fill
  static readonly TRANSFER = 'transfer'; // transfer frame: an inner converter frame set into a leaf
  static readonly SECTION_TRANSFER = 'section_transfer'; // profile bar of a transfer frame
  static readonly SECTION_TRANSFER_ACCESS = 'section_transfer_access'; // accessory profile of a transfer frame
  static readonly CORNER = 'corner'; // corner post joining two frames at an angle
  static readonly SECTION_CORNER = 'section_corner'; // profile bar of a corner post
  static readonly SECTION_CORNER_ACCESS = 'section_corner_access'; // accessory profile of a corner post
  static readonly METAL_FRAME = 'metal_frame'; // hardware item mounted on a frame edge
  static readonly METAL_FAN = 'metal_fan'; // hardware item mounted on a sash
}
