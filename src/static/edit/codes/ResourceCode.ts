/** What kind of thing a catalog record is. */
export abstract class ResourceCode {
  static readonly FRAME = 'frame';
  static readonly STICK = 'stick';
  static readonly LEAF = 'leaf';
  static readonly GLASS = 'glass'; // glass scheme
  static readonly MATERIAL = 'material'; // colour
  static readonly FILL = 'fill'; // glass, screen, mesh or technics
  static readonly SECTION = 'section'; // bar profile
  static readonly ACCESS_LEN = 'accessLen'; // accessory counted by length
  static readonly ACCESS_NUM = 'accessNum'; // accessory counted by pieces
  static readonly METAL = 'metal'; // hardware item
  static readonly METAL_PACK = 'metal_pack';
  static readonly RAIL = 'rail';
  static readonly MODELING = 'modeling'; // model of the window library
  static readonly ORDER = 'order';
  static readonly PROJECT = 'project'; // plan
  static readonly COLOR = 'color';
  static readonly CORNER = 'corner';
  static readonly BOM_CORNER = 'bomCorner'; // corner as a series offers it
  static readonly WALL = 'wall';
}
