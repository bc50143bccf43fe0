/** How a store wants plans of several frames and corner posts to go into an order; any other value keeps them whole. */
export abstract class SplitSetting {
  static readonly SPLIT = 2; // each becomes a line of its own
  static readonly ASK = 3;
}
