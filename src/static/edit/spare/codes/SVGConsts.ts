/** Marker icons. Each has a nearly transparent area that takes the pointer. */
export abstract class SVGConsts {
  /** A ring. */
  static readonly svg_1 =
    '<svg xmlns="http://www.w3.org/2000/svg" width="50" height="50" viewBox="0 0 50 50">' +
    '<circle cx="25" cy="25" r="24" fill="#ea1313" fill-opacity="0.01"/>' +
    '<circle cx="25" cy="25" r="24.5" fill="none" stroke="#ea1313" stroke-width="1"/></svg>';
  /** An upright line. */
  static readonly svg_2 =
    '<svg xmlns="http://www.w3.org/2000/svg" width="8" height="48" viewBox="0 0 8 48">' +
    '<rect width="8" height="48" fill="#ea1313" fill-opacity="0.01"/>' +
    '<rect x="3.5" width="1" height="48" fill="#ea1313"/></svg>';
  /** A level line. */
  static readonly svg_3 =
    '<svg xmlns="http://www.w3.org/2000/svg" width="48" height="8" viewBox="0 0 48 8">' +
    '<rect width="48" height="8" fill="#ea1313" fill-opacity="0.01"/>' +
    '<rect y="3.5" width="48" height="1" fill="#ea1313"/></svg>';
  /** An arrow to the right. */
  static readonly svg_4 =
    '<svg xmlns="http://www.w3.org/2000/svg" width="48" height="8" viewBox="0 0 48 8">' +
    '<rect width="48" height="8" fill="#ea1313" fill-opacity="0.01"/>' +
    '<path d="M0 3.5H36V0L48 4L36 8V4.5H0Z" fill="#ea1313"/></svg>';
  /** An arrow down. */
  static readonly svg_5 =
    '<svg xmlns="http://www.w3.org/2000/svg" width="8" height="48" viewBox="0 0 8 48">' +
    '<rect width="8" height="48" fill="#ea1313" fill-opacity="0.01"/>' +
    '<path d="M3.5 0V36H0L4 48L8 36H4.5V0Z" fill="#ea1313"/></svg>';
}
