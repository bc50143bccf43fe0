/** The last probe of the server. */
export class NetStatusData {
  stateColor = '#00ff00';
  /** Round trip in ms; 0 when the probe failed. */
  stateDesc = 0;
}
