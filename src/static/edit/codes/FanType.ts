/** What a sash holds. */
export abstract class FanType {
  static readonly BRIGHT = 0; // fixed light
  static readonly GLASS = 1; // glazed sash
  static readonly YARN = 3; // insect-screen sash
  static readonly GAUZE = 5; // security-mesh sash
}
