/** How the handles around a picture have changed it. */
export class ImageTransformEvent {
  static readonly ON_TRANSFORM = 'ontransform';
  static readonly ON_FOCUS = 'onfocus';

  /** @param rotation in radians */
  constructor(
    readonly type: string,
    public targetObject: object | null = null,
    public x = 0,
    public y = 0,
    readonly rotation = 0,
    public scale = 0,
  ) {}

  get rotationInDeg(): number {
    return this.rotation / (Math.PI / 180);
  }
}
