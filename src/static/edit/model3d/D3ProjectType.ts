/** Kind of the site that the hosting page has measured. */
export class D3ProjectType {
  static readonly YUN = 'yun';
  /** Brings its own walls. */
  static readonly WG = 'winterGarden';
  /** The arc of its first opening counts for all frames. */
  static readonly VE = 'veranda';
  static readonly AC = 'acDesign';
  static readonly MEM = 'member';
}
